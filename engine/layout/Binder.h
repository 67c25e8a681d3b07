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

    // A node of another kind is logged and leaves the member empty; a name that repeats replaces. A member that the
    // file doesn't name stays as it is: an owner may have been bound to a layout of its own before.
    template <class T>
    Binder& member(const std::string& name, Ref<T>& place) {
        return take(name, [&place](Node* node) {
            place = dynamic_cast<T*>(node);
            return place != nullptr;
        });
    }
    template <class T>
    Binder& member(const std::string& name, Weak<T>& place) {
        return take(name, [&place](Node* node) {
            place = dynamic_cast<T*>(node);
            return place != nullptr;
        });
    }
    // Collects all nodes of the name in file order.
    template <class T>
    Binder& member(const std::string& name, std::vector<Ref<T>>& place) {
        return take(name, [&place, first = true](Node* node) mutable {
            if (std::exchange(first, false)) place.clear();
            auto* fitting = dynamic_cast<T*>(node);
            if (fitting) place.push_back(fitting);
            return fitting != nullptr;
        });
    }
    // For menu items; control buttons have names of their own.
    template <class C, class... A>
    Binder& handler(const std::string& selector, void (C::*method)(A...)) {
        _handlers[selector] = Handler(static_cast<C*>(_target), method);
        return *this;
    }
    template <class C, class... A>
    Binder& control(const std::string& selector, void (C::*method)(A...)) {
        _controls[selector] = Handler(static_cast<C*>(_target), method);
        return *this;
    }

    // ---- The reader's side
    void offer(const std::string& name, Node* node) const;
    Handler handlerFor(const std::string& selector) const { return find(_handlers, selector); }
    Handler controlFor(const std::string& selector) const { return find(_controls, selector); }

private:
    using Take = std::function<bool(Node*)>;
    Binder& take(const std::string& name, Take take) {
        _members[name] = std::move(take);
        return *this;
    }
    static Handler find(const std::map<std::string, Handler>& handlers, const std::string& selector) {
        const auto found = handlers.find(selector);
        return found == handlers.end() ? Handler{} : found->second;
    }

    Node* _target;
    std::map<std::string, Take> _members;
    std::map<std::string, Handler> _handlers;
    std::map<std::string, Handler> _controls;
};

}  // namespace engine
