#pragma once

#include <array>
#include <cstring>
#include <functional>
#include <memory>
#include <type_traits>

#include "engine/base/Ref.h"

namespace engine {

template <class Signature>
class Callback;

// A method or function with the object that it speaks for. Once the object is gone, calling does nothing; while it
// runs, the object lives. It may replace, clear or destroy itself meanwhile.
//
//     Callback<void(Node*)>(this, &Store::onBuy)         onBuy() or onBuy(Node* sender)
//     Callback<void(Node*)>(this, [this] { refresh(); })
template <class... A>
class Callback<void(A...)> {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}

    template <class T, class C, class... B>
    Callback(T* target, void (C::*method)(B...)) {
        static_assert(sizeof(method) <= sizeof(Identity));
        Identity identity{};
        std::memcpy(identity.data(), &method, sizeof(method));
        C* object = target;
        set(target, identity, [object, method](A... arguments) {
            callWithFirst([&](B... first) { (object->*method)(first...); }, arguments...);
        });
    }
    template <class T, class F, class = std::enable_if_t<std::is_class_v<std::decay_t<F>>>>
    Callback(T* target, F function) {
        set(target, {}, [function](A... arguments) mutable { callWithFirst(function, arguments...); });
    }
    // For functions that speak for nobody, such as those of a table or a test.
    template <class F>
    static Callback always(F function) {
        Callback made;
        made._state = std::make_shared<State>(
            State{nullptr, {}, [function](A... arguments) mutable { callWithFirst(function, arguments...); }});
        return made;
    }

    void operator()(A... arguments) const {
        const auto state = _state;  // outlives a callback that replaces itself
        if (!state) return;
        const Ref<Object> keep = state->target.lock();
        if (state->hasTarget() && !keep) return;
        state->function(arguments...);
    }

    // Something was set, whether or not its target still lives.
    explicit operator bool() const { return _state != nullptr; }
    Object* target() const { return _state ? _state->target.get() : nullptr; }
    bool targetGone() const { return _state && _state->hasTarget() && !_state->target; }

    // The same method of the same object. Functions equal only their own copies.
    bool sameAs(const Callback& other) const {
        if (_state == other._state) return true;
        return _state && other._state && target() && target() == other.target() && _state->identity != Identity{} &&
               _state->identity == other._state->identity;
    }

private:
    using Identity = std::array<unsigned char, 16>;
    struct State {
        Weak<Object> target;
        Identity identity;
        std::function<void(A...)> function;
        bool targeted = false;
        bool hasTarget() const { return targeted; }
    };

    void set(Object* target, Identity identity, std::function<void(A...)> function) {
        _state = std::make_shared<State>(State{target, identity, std::move(function), true});
    }

    // Handlers name as many of the arguments as they need, from the first on.
    template <class F>
    static void callWithFirst(F&& function) {
        function();
    }
    template <class F, class First, class... Rest>
    static void callWithFirst(F&& function, First first, Rest... rest) {
        if constexpr (std::is_invocable_v<F, First, Rest...>) {
            function(first, rest...);
        } else {
            dropLast(std::forward<F>(function), std::make_index_sequence<sizeof...(Rest)>{}, first, rest...);
        }
    }
    template <class F, std::size_t... I, class... B>
    static void dropLast(F&& function, std::index_sequence<I...>, B... arguments) {
        [[maybe_unused]] auto all = std::forward_as_tuple(arguments...);
        callWithFirst(std::forward<F>(function), std::get<I>(all)...);
    }

    std::shared_ptr<State> _state;
};

}  // namespace engine
