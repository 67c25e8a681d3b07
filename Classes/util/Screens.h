#pragma once

#include <algorithm>
#include <vector>

#include "engine/base/Ref.h"

// The one way from records, services and controllers up to the screens. Whoever needs something of a screen names it as
// a small interface in a header of his own. The screen derives from Shows<...> and is found as long as it lives:
//
//     struct InfosScreen : Screen { virtual void refresh() = 0; };                  // what a controller needs
//     class InfosList : public HomeScreen, public Shows<InfosScreen> { ... };       // who does it
//     onScreen(&InfosScreen::refresh);                                              // nothing happens without one
//
// What isn't a screen, such as the message boxes, derives an object of its own that lives as long as the program.
struct Screen {
    Screen() = default;
    Screen(const Screen&) = delete;
    Screen& operator=(const Screen&) = delete;
    virtual ~Screen() = default;
};

template <class Interface>
std::vector<Interface*>& screensOf() {
    static auto& all = *new std::vector<Interface*>;  // screens may close after everything else
    return all;
}

// The screen that came last, or null.
template <class Interface>
Interface* screen() {
    const auto& all = screensOf<Interface>();
    return all.empty() ? nullptr : all.back();
}

template <class Interface>
class Shows : public Interface {
public:
    Shows() { screensOf<Interface>().push_back(this); }
    ~Shows() override { std::erase(screensOf<Interface>(), this); }
};

template <class Interface, class... Parameters, class... Arguments>
void onScreen(void (Interface::*method)(Parameters...), Arguments&&... arguments) {
    Interface* open = screen<Interface>();
    const engine::Ref<engine::Object> keep(dynamic_cast<engine::Object*>(open));  // it may close itself
    if (open) (open->*method)(std::forward<Arguments>(arguments)...);
}
