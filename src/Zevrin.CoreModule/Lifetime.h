#pragma once

#include <cstddef>
#include <cstdint>
#include <type_traits>
#include <utility>

namespace zevrin {

class Tracked;

/// Tells whether a Tracked object still lives. A callback, timer or load keeps one for its owner. Main thread only.
class Lifetime {
public:
    /// Of nothing: never alive.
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

/// Base of everything that may vanish under its holders. They keep a Ref, never a pointer.
class Tracked {
public:
    Tracked() = default;
    Tracked(const Tracked&) {}  // a copy is another object
    Tracked& operator=(const Tracked&) { return *this; }
    virtual ~Tracked();

    bool IsExpired() const { return expired; }
    /// While false, a ListenerList passes over this listener.
    virtual bool IsListening() const { return true; }

protected:
    /// Ends the object for its holders, now and for good, although its memory may live on.
    void Expire();

    /// Empties every present Ref but lets new ones be taken: for a pooled object that begins another life.
    void Renew();

private:
    friend class Lifetime;
    mutable Lifetime own;  // made when first asked for
    bool expired = false;
};

[[noreturn]] void ThrowEmptyRef();

/// A weak reference: empty once its object has expired, and an error to use then. T may be incomplete wherever the
/// reference is only held, tested or passed on.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : object(object), lifetime(object) {}
    /// For an interface, or a member, that lives as long as some Tracked object.
    Ref(T* object, Lifetime lifetime) : object(object), lifetime(std::move(lifetime)) {}
    template <class U>
        requires(!std::is_same_v<U, T> && std::is_convertible_v<U*, T*>)
    Ref(const Ref<U>& other) : object(other.Get()), lifetime(other.GetLifetime()) {}

    /// The object, or null. The pointer is good until the end of the frame at most.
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
