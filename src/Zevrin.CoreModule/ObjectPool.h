#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <typeinfo>
#include <vector>

namespace zevrin {

/// The part of ObjectPool that does not depend on the class of the objects.
class IObjectPool {
public:
    static constexpr int kMinCapacity = 2;
    static constexpr int kMaxCapacity = 512;
    static constexpr int kDefaultCapacity = 16;

    virtual ~IObjectPool() = default;

    /// Deletes the unused objects.
    virtual void Clear() = 0;
    /// The number of unused objects.
    virtual int Count() const = 0;
    std::string ToString() const;
    /// Sets the class name that the pool's log messages show. Call this before other threads use the pool.
    void SetItemName(std::string fullName) { mItemName = std::move(fullName); }

protected:
    explicit IObjectPool(const std::type_info& type);
    void LogNull() const;
    void LogFull(int capacity) const;

private:
    std::string mItemName;
};

/// Keeps unused objects to use them again. The object returned last is taken first. Thread-safe. The pool holds one
/// object more than its capacity: 17 for a capacity of 16.
template <class T>
class ObjectPool final : public IObjectPool {
public:
    using Factory = std::function<std::unique_ptr<T>()>;
    using Callback = std::function<void(T&)>;

    struct ReturnToPool {
        ObjectPool* pool = nullptr;
        void operator()(T* item) const { pool->TryPut(std::unique_ptr<T>(item)); }
    };
    /// An object that returns to the pool when this handle is destroyed. The pool must exist longer than the handle.
    using Lease = std::unique_ptr<T, ReturnToPool>;

    /// Calls `objectOnGet` when a pooled object is taken, and `objectOnRelease` when an object returns to the pool.
    /// `objectOnRelease` runs while the pool is locked, so it must not use the pool.
    explicit ObjectPool(Factory objectConstructor, Callback objectOnGet = {}, Callback objectOnRelease = {},
                        int capacity = kDefaultCapacity)
        : IObjectPool(typeid(T)),
          mConstructor(std::move(objectConstructor)),
          mOnGet(std::move(objectOnGet)),
          mOnRelease(std::move(objectOnRelease)) {
        ChangeCapacity(capacity);
    }

    /// Limits the capacity to 2…512. If the pool holds more objects than its new capacity, they remain until they are
    /// taken.
    void ChangeCapacity(int newCapacity) {
        std::lock_guard lock(mMutex);
        mCapacity = std::clamp(newCapacity, kMinCapacity, kMaxCapacity);
    }

    int Capacity() const {
        std::lock_guard lock(mMutex);
        return mCapacity;
    }

    /// Takes an object from the pool, or creates one when the pool is empty. Returns null when the pool is empty and
    /// has no factory.
    std::unique_ptr<T> Get() {
        std::unique_ptr<T> item = Pop();
        if (!item) return mConstructor ? mConstructor() : nullptr;
        if (mOnGet) mOnGet(*item);
        return item;
    }

    Lease Rent() { return Lease(Get().release(), ReturnToPool{this}); }

    /// Returns an object to the pool. If `item` is null or the pool is full, logs an error and returns false.
    bool Put(std::unique_ptr<T> item) {
        if (!item) {
            LogNull();
            return false;
        }
        if (TryPut(std::move(item))) return true;
        LogFull(Capacity());
        return false;
    }

    /// Like `Put`, but logs nothing. For callers that may return more objects at once than the pool can hold.
    bool TryPut(std::unique_ptr<T> item) {
        std::lock_guard lock(mMutex);
        if (!item || std::ssize(mIdle) > mCapacity) return false;
        if (mOnRelease) mOnRelease(*item);
        mIdle.push_back(std::move(item));
        return true;
    }

    bool Contains(const T* item) const {
        std::lock_guard lock(mMutex);
        return std::any_of(mIdle.begin(), mIdle.end(), [item](const auto& idle) { return idle.get() == item; });
    }

    /// The `ToString()` of each object in the pool, each on its own line.
    std::string GetAllObjectInfo() const {
        std::lock_guard lock(mMutex);
        std::string info;
        for (const auto& idle : mIdle) info.append(idle->ToString()).push_back('\n');
        return info;
    }

    int Count() const override {
        std::lock_guard lock(mMutex);
        return static_cast<int>(mIdle.size());
    }

    void Clear() override {
        std::vector<std::unique_ptr<T>> dropped;  // The objects are deleted after the lock is released.
        std::lock_guard lock(mMutex);
        dropped.swap(mIdle);
    }

private:
    std::unique_ptr<T> Pop() {
        std::lock_guard lock(mMutex);
        if (mIdle.empty()) return nullptr;
        std::unique_ptr<T> item = std::move(mIdle.back());
        mIdle.pop_back();
        return item;
    }

    const Factory mConstructor;
    const Callback mOnGet;
    const Callback mOnRelease;
    mutable std::mutex mMutex;
    std::vector<std::unique_ptr<T>> mIdle;
    int mCapacity = kDefaultCapacity;
};

}  // namespace zevrin
