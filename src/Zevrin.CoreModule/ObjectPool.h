#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <typeinfo>
#include <vector>

namespace zevrin {

/// What pools of every class have in common.
class IObjectPool {
public:
    static constexpr int kMinCapacity = 2;
    static constexpr int kMaxCapacity = 512;
    static constexpr int kDefaultCapacity = 16;

    virtual ~IObjectPool() = default;

    /// Drops the idle objects.
    virtual void Clear() = 0;
    /// The number of idle objects.
    virtual int Count() const = 0;
    std::string ToString() const;
    /// Replaces the class name in the pool's texts. Call it before the pool is shared between threads.
    void SetItemName(std::string fullName) { mItemName = std::move(fullName); }

protected:
    explicit IObjectPool(const std::type_info& type);
    void LogNull() const;
    void LogFull(int capacity) const;

private:
    std::string mItemName;
};

/// A bounded last-in-first-out store of idle objects, safe to use from any thread.
/// It accepts an object while it holds no more than its capacity, so a pool of capacity 16 keeps 17.
template <class T>
class ObjectPool final : public IObjectPool {
public:
    using Factory = std::function<std::unique_ptr<T>()>;
    using Callback = std::function<void(T&)>;

    struct GiveBack {
        ObjectPool* pool = nullptr;
        void operator()(T* item) const { pool->TryPut(std::unique_ptr<T>(item)); }
    };
    /// An object that goes back when the handle ends. The pool must outlive it.
    using Lease = std::unique_ptr<T, GiveBack>;

    /// `objectOnGet` runs on an idle object as it leaves, `objectOnRelease` on one that is accepted back.
    /// The latter runs under the pool's lock and must not use this pool.
    explicit ObjectPool(Factory objectConstructor, Callback objectOnGet = {}, Callback objectOnRelease = {},
                        int capacity = kDefaultCapacity)
        : IObjectPool(typeid(T)),
          mConstructor(std::move(objectConstructor)),
          mOnGet(std::move(objectOnGet)),
          mOnRelease(std::move(objectOnRelease)) {
        ChangeCapacity(capacity);
    }

    /// Clamped to 2 to 512. Idle objects beyond a lowered capacity stay until they are taken.
    void ChangeCapacity(int newCapacity) {
        std::lock_guard lock(mMutex);
        mCapacity = std::clamp(newCapacity, kMinCapacity, kMaxCapacity);
    }

    int Capacity() const {
        std::lock_guard lock(mMutex);
        return mCapacity;
    }

    /// An idle object, else a new one, else (without a factory) null.
    std::unique_ptr<T> Get() {
        std::unique_ptr<T> item = Pop();
        if (!item) return mConstructor ? mConstructor() : nullptr;
        if (mOnGet) mOnGet(*item);
        return item;
    }

    Lease Rent() { return Lease(Get().release(), GiveBack{this}); }

    /// False, with an error in the log, for null and when the pool is full.
    bool Put(std::unique_ptr<T> item) {
        if (!item) {
            LogNull();
            return false;
        }
        if (TryPut(std::move(item))) return true;
        LogFull(Capacity());
        return false;
    }

    /// `Put` without the log, for users whose bursts may rightly exceed the pool.
    bool TryPut(std::unique_ptr<T> item) {
        std::lock_guard lock(mMutex);
        if (!item || std::ssize(mIdle) > mCapacity) return false;
        if (mOnRelease) mOnRelease(*item);
        mIdle.push_back(std::move(item));
        return true;
    }

    /// Whether this very object is idle in the pool.
    bool Contains(const T* item) const {
        std::lock_guard lock(mMutex);
        return std::any_of(mIdle.begin(), mIdle.end(), [item](const auto& idle) { return idle.get() == item; });
    }

    /// The `ToString()` of each idle object, on a line of its own.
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
        std::vector<std::unique_ptr<T>> dropped;  // Destroyed after the lock is released.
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
