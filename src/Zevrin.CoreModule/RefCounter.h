#pragma once

#include <atomic>
#include <cstddef>
#include <cstdint>
#include <utility>

namespace zevrin {

/// Base of an object that several threads hold in turn. It is born with one reference; `Retained` does the counting.
class RefCounter {
public:
    virtual ~RefCounter() = default;

    void Retain() { mRefCount.fetch_add(1, std::memory_order_relaxed); }
    void Release();
    /// Begins another life with one reference.
    void Normalize() { mRefCount.store(1, std::memory_order_relaxed); }

protected:
    /// The last reference has gone.
    virtual void OnReleased() = 0;

private:
    std::atomic<int32_t> mRefCount = 1;
};

/// One reference to a `RefCounter`, or nothing.
template <class T>
class Retained {
public:
    Retained() = default;
    Retained(std::nullptr_t) {}
    /// Adds a reference.
    explicit Retained(T& object) : mObject(&object) { object.Retain(); }
    Retained(const Retained& other) : mObject(other.mObject) {
        if (mObject) mObject->Retain();
    }
    Retained(Retained&& other) noexcept : mObject(std::exchange(other.mObject, nullptr)) {}
    Retained& operator=(Retained other) noexcept {
        std::swap(mObject, other.mObject);
        return *this;
    }
    ~Retained() {
        if (mObject) mObject->Release();
    }

    /// Takes over the reference that the object was born with.
    static Retained Adopt(T* object) {
        Retained retained;
        retained.mObject = object;
        return retained;
    }

    T* Get() const { return mObject; }
    T& operator*() const { return *mObject; }
    T* operator->() const { return mObject; }
    explicit operator bool() const { return mObject != nullptr; }

private:
    T* mObject = nullptr;
};

}  // namespace zevrin
