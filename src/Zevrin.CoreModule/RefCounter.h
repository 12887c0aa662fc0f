#pragma once

#include <atomic>
#include <cstddef>
#include <cstdint>
#include <utility>

namespace zevrin {

/// Base of objects that several threads may own together. A new object has one reference. Use `Retained` instead of
/// counting references yourself.
class RefCounter {
public:
    virtual ~RefCounter() = default;

    void Retain() { mRefCount.fetch_add(1, std::memory_order_relaxed); }
    void Release();
    /// Resets the count to one reference, for a pooled object that is used again.
    void Normalize() { mRefCount.store(1, std::memory_order_relaxed); }

protected:
    /// Called when the last reference is released.
    virtual void OnReleased() = 0;

private:
    std::atomic<int32_t> mRefCount = 1;
};

/// A smart pointer to a `RefCounter` object. It may be empty.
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

    /// Takes over the reference that a new object has, without adding one.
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
