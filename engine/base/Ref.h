#pragma once

#include <cstddef>
#include <type_traits>
#include <utility>

namespace engine {

template <class T>
class Ref;
template <class T, class... A>
Ref<T> make(A&&... arguments);

// Base of everything that is shared. Objects belong to the main thread; other threads hand over values.
class Object {
public:
    Object();
    virtual ~Object();
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

    // For the checks that nothing piles up while screens open and close.
    static std::size_t liveCount();

private:
    template <class T>
    friend class Ref;
    template <class T>
    friend class Weak;
    template <class T, class... A>
    friend Ref<T> make(A&&... arguments);

    // Outlives the object as long as somebody looks at it. The object itself counts as one watcher.
    struct Watch {
        Object* object;
        std::size_t watchers;
    };

    void retain() const { ++_count; }
    void release() const;
    Watch* watch() const;

    // Starts with the maker's own reference, so a constructor may already hand out "this".
    mutable std::size_t _count = 1;
    mutable Watch* _watch = nullptr;
};

// Keeps its object alive. Null means none.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : _object(object) {
        if (_object) asObject()->retain();
    }
    Ref(const Ref& other) : Ref(other._object) {}
    Ref(Ref&& other) noexcept : _object(std::exchange(other._object, nullptr)) {}
    template <class U, class = std::enable_if_t<std::is_convertible_v<U*, T*>>>
    Ref(const Ref<U>& other) : Ref(static_cast<T*>(other.get())) {}
    ~Ref() {
        if (_object) asObject()->release();
    }
    Ref& operator=(Ref other) noexcept {
        std::swap(_object, other._object);
        return *this;
    }

    T* get() const { return _object; }
    T* operator->() const { return _object; }
    T& operator*() const { return *_object; }
    explicit operator bool() const { return _object != nullptr; }

    template <class U>
    bool operator==(const Ref<U>& other) const {
        return _object == other.get();
    }
    bool operator==(const T* other) const { return _object == other; }
    bool operator==(std::nullptr_t) const { return _object == nullptr; }

private:
    template <class U, class... A>
    friend Ref<U> make(A&&... arguments);

    // T may be known by name only where a member is declared.
    const Object* asObject() const { return _object; }

    T* _object = nullptr;
};

// Looks at an object without keeping it alive: lock() answers the object, or null once it is gone.
template <class T>
class Weak {
public:
    Weak() = default;
    Weak(std::nullptr_t) {}
    Weak(T* object) : _object(object), _watch(object ? static_cast<const Object*>(object)->watch() : nullptr) {
        if (_watch) ++_watch->watchers;
    }
    template <class U, class = std::enable_if_t<std::is_convertible_v<U*, T*>>>
    Weak(const Ref<U>& object) : Weak(static_cast<T*>(object.get())) {}
    template <class U, class = std::enable_if_t<std::is_convertible_v<U*, T*>>>
    Weak(const Weak<U>& other) : Weak(static_cast<T*>(other.get())) {}
    Weak(const Weak& other) : _object(other._object), _watch(other._watch) {
        if (_watch) ++_watch->watchers;
    }
    Weak(Weak&& other) noexcept
        : _object(std::exchange(other._object, nullptr)), _watch(std::exchange(other._watch, nullptr)) {}
    ~Weak() {
        if (_watch && --_watch->watchers == 0) delete _watch;
    }
    Weak& operator=(Weak other) noexcept {
        std::swap(_object, other._object);
        std::swap(_watch, other._watch);
        return *this;
    }

    // For a single look; whoever calls something that may destroy the object holds lock() meanwhile.
    T* get() const { return _watch && _watch->object ? _object : nullptr; }
    Ref<T> lock() const { return Ref<T>(get()); }
    T* operator->() const { return get(); }
    explicit operator bool() const { return get() != nullptr; }
    bool operator==(const Weak& other) const { return get() == other.get(); }
    bool operator==(const T* other) const { return get() == other; }
    bool operator==(std::nullptr_t) const { return get() == nullptr; }

private:
    T* _object = nullptr;
    Object::Watch* _watch = nullptr;
};

// The one way to make a shared object.
template <class T, class... A>
Ref<T> make(A&&... arguments) {
    Ref<T> made;
    made._object = new T(std::forward<A>(arguments)...);
    return made;
}

// Makes an object and calls its init with the arguments; null when init answers false.
template <class T, class... A>
Ref<T> createWithInit(A&&... arguments) {
    Ref<T> made = make<T>();
    return made->init(std::forward<A>(arguments)...) ? made : nullptr;
}

template <class T, class U>
Ref<T> cast(const Ref<U>& object) {
    return Ref<T>(dynamic_cast<T*>(object.get()));
}

}  // namespace engine
