#pragma once

#include "Classes/object/Reward.h"

// How controllers reach the screens above them. A controller names what it needs as a small interface: here, or in its
// own header when nobody else needs it. The screen derives from Shows<...> and is found as long as it lives:
//
//     struct InfosScreen : Screen { virtual void refresh() = 0; };                  // what a controller needs
//     class InfosList : public DialogLayer, public Shows<InfosScreen> { ... };      // who does it
//     onScreen(&InfosScreen::refresh);                                              // without one nothing happens
//
// What isn't a screen, such as the scene switcher, derives an object of its own that lives as long as the program.
namespace control {

struct Screen {
    virtual ~Screen() = default;
};

// The one that came last, or none.
template <class Interface>
Interface*& screen() {
    static Interface* open = nullptr;
    return open;
}

template <class Interface>
class Shows : public Interface {
public:
    Shows() { screen<Interface>() = this; }
    Shows(const Shows&) = delete;
    Shows& operator=(const Shows&) = delete;
    ~Shows() override {
        if (screen<Interface>() == this) screen<Interface>() = nullptr;
    }
};

template <class Interface, class... Parameters, class... Arguments>
void onScreen(void (Interface::*method)(Parameters...), Arguments&&... arguments) {
    Interface* open = screen<Interface>();
    const Ref<Object> keep(dynamic_cast<Object*>(open));  // it may close itself
    if (open) (open->*method)(std::forward<Arguments>(arguments)...);
}

// ---- Login

// The login screen's form. Both are empty where the channel asks for the account.
struct LoginForm : Screen {
    virtual std::string getAccount() const = 0;
    virtual std::string getPassword() const = 0;
};

struct SceneSwitcher : Screen {
    // A new account: the tutorial's first battle takes the login screen's place. It ends with the nickname screen.
    virtual void startFirstBattle(const std::string& fightData) = 0;
    virtual void openHome() = 0;
};

struct NicknameScreen : Screen {
    // The server took the name: plays the hero's entrance, which leads home.
    virtual void showCreated() = 0;
};

// ---- Home

struct HomeScreens : Screen {
    virtual void openDailyView(const Ref<gameobject::Reward>& reward) = 0;  // what the sign-in brought
};

// The daily sign-in.
struct SignInScreen : Screen {
    virtual void getSuccess() = 0;  // the chosen day is claimed
    virtual void initSelect() = 0;  // goes on to the next one
};

// Mails and notices.
struct InfosScreen : Screen {
    virtual void refresh() = 0;
    virtual void clearAllInfos() = 0;
};

}  // namespace control
