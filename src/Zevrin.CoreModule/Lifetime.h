#pragma once

#include <cstddef>
#include <cstdint>
#include <type_traits>
#include <utility>

namespace zevrin {

class Tracked;

/// Shows whether a Tracked object still exists. Callbacks, timers and loads keep the Lifetime of their owner. Main
/// thread only.
class Lifetime {
public:
    /// The Lifetime of no object. Alive() is always false.
    Lifetime() = default;
    explicit Lifetime(const Tracked* object);
    Lifetime(const Lifetime& other) : state(other.state) {
        if (state) ++state->holders;
    }
    Lifetime(Lifetime&& other) noexcept : state(std::exchange(other.state, nullptr)) {}
    Lifetime& operator=(Lifetime other) noexcept {
        std::swap(state, other.state);
        return *this;
    }
    ~Lifetime() {
        if (state && --state->holders == 0) Free(state);
    }

    bool Alive() const { return state && state->alive; }
    bool operator==(const Lifetime&) const = default;

private:
    friend class Tracked;
    struct State {
        uint32_t holders;
        bool alive;
    };
    struct Pool;
    static State* Begin();
    static void Free(State* state);

    State* state = nullptr;
};

/// Base of objects that may be destroyed while others refer to them. Store a Ref to them, never a pointer.
class Tracked {
public:
    Tracked() = default;
    Tracked(const Tracked&) {}  // a copy is a new object with its own lifetime
    Tracked& operator=(const Tracked&) { return *this; }
    virtual ~Tracked();

    bool IsExpired() const { return expired; }
    /// While this returns false, ListenerLists do not call this listener.
    virtual bool IsListening() const { return true; }

protected:
    /// Makes all present and future Refs to this object empty, although the object itself may still exist.
    void Expire();

    /// Makes all present Refs to this object empty, but allows new ones. For pooled objects that are used again.
    void Renew();

private:
    friend class Lifetime;
    mutable Lifetime own;  // created on first use
    bool expired = false;
};

[[noreturn]] void ThrowEmptyRef();

/// A weak reference. It becomes empty when its object expires, and using an empty Ref throws. T may be an incomplete
/// type where the Ref is only stored, tested or copied.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : object(object), lifetime(object) {}
    /// Refers to an interface or a member of a Tracked object. `lifetime` is the lifetime of that Tracked object.
    Ref(T* object, Lifetime lifetime) : object(object), lifetime(std::move(lifetime)) {}
    template <class U>
        requires(!std::is_same_v<U, T> && std::is_convertible_v<U*, T*>)
    Ref(const Ref<U>& other) : object(other.Get()), lifetime(other.GetLifetime()) {}

    /// The object, or null. Do not keep the pointer beyond the current frame.
    T* Get() const { return lifetime.Alive() ? object : nullptr; }
    const Lifetime& GetLifetime() const { return lifetime; }
    void Reset() { *this = Ref(); }

    explicit operator bool() const { return Get() != nullptr; }
    T& operator*() const { return *operator->(); }
    T* operator->() const {
        T* const alive = Get();
        if (!alive) ThrowEmptyRef();
        return alive;
    }

    bool operator==(const Ref& other) const { return Get() == other.Get(); }
    bool operator==(const T* other) const { return Get() == other; }
    bool operator==(std::nullptr_t) const { return Get() == nullptr; }

private:
    T* object = nullptr;
    Lifetime lifetime;
};

}  // namespace zevrin
