#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/scene/Node.h"

namespace engine {

// What a screen wants from its layout file: nodes by member name, handlers by selector.
//     void StoreMainView::bind(Binder& layout) {
//         layout.member("_gold", _gold).member("_stars", _stars).handler("close:", &StoreMainView::onClose);
//     }
class Binder {
public:
    using Handler = Callback<void(Node*)>;

    explicit Binder(Node* target) : _target(target) {}

    // A name that repeats replaces. What the file doesn't name, or names for a node of another kind, is logged, and a
    // node of the right kind that nobody sees takes its place: code needn't ask whether a member is there. An owner
    // keeps what an earlier layout gave him.
    template <class T>
    Binder& member(const std::string& name, Ref<T>& place) {
        return take(name, {[&place](Node* node) { return assign(place, node); },
                           [&place] {
                               if (place) return false;
                               place = T::create();
                               bindAlone(*place);
                               return true;
                           }});
    }
    // The same for what only some layouts have: without it the member stays null.
    template <class T>
    Binder& optional(const std::string& name, Ref<T>& place) {
        return take(name, {[&place](Node* node) { return assign(place, node); }, {}});
    }
    template <class T>
    Binder& member(const std::string& name, Weak<T>& place) {
        return take(name, {[&place](Node* node) { return assign(place, node); }, [&place] { return !place; }});
    }
    // Collects all nodes of the name in file order.
    template <class T>
    Binder& member(const std::string& name, std::vector<Ref<T>>& place) {
        return take(name, {[&place, first = true](Node* node) mutable {
                               if (std::exchange(first, false)) place.clear();
                               auto* fitting = dynamic_cast<T*>(node);
                               if (fitting) place.push_back(fitting);
                               return fitting != nullptr;
                           },
                           [&place] { return place.empty(); }});
    }
    // For menu items; control buttons have names of their own.
    template <class C, class... A>
    Binder& handler(const std::string& selector, void (C::*method)(A...)) {
        _handlers[selector] = Handler(static_cast<C*>(_target), method);
        return *this;
    }
    // A handler that needs nothing of the screen itself.
    Binder& handler(const std::string& selector, void (*function)()) {
        _handlers[selector] = Handler(_target, [function](Node*) { function(); });
        return *this;
    }
    template <class C, class... A>
    Binder& control(const std::string& selector, void (C::*method)(A...)) {
        _controls[selector] = Handler(static_cast<C*>(_target), method);
        return *this;
    }

    // For a node without a layout of its own: gives it members that nobody sees.
    static void bindAlone(Node& screen) {
        Binder binder(&screen);
        screen.bind(binder);
        binder.fillGaps([](const std::string&) {});
        screen.onLoaded();
    }

    // ---- The reader's side
    // False when nobody asked for the name.
    bool offer(const std::string& name, Node* node) const;
    // Fills the members that the file didn't name, and calls with the name of each.
    void fillGaps(const std::function<void(const std::string&)>& complain) const;
    Handler handlerFor(const std::string& selector) const { return find(_handlers, selector); }
    Handler controlFor(const std::string& selector) const { return find(_controls, selector); }

private:
    struct Member {
        std::function<bool(Node*)> take;  // false when it is of another kind
        std::function<bool()> fill;       // false when nothing was missing
    };
    Binder& take(const std::string& name, Member member) {
        _members[name] = std::move(member);
        return *this;
    }
    template <class Place>
    static bool assign(Place& place, Node* node) {
        using T = std::remove_pointer_t<decltype(place.get())>;
        place = dynamic_cast<T*>(node);
        return place != nullptr;
    }
    static Handler find(const std::map<std::string, Handler>& handlers, const std::string& selector) {
        const auto found = handlers.find(selector);
        return found == handlers.end() ? Handler{} : found->second;
    }

    Node* _target;
    std::map<std::string, Member> _members;
    std::map<std::string, Handler> _handlers;
    std::map<std::string, Handler> _controls;
};

}  // namespace engine
