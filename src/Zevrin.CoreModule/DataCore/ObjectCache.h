#pragma once

#include <memory>
#include <optional>
#include <string>

#include "Zevrin.CoreModule/DataCore/DataObject.h"

namespace zevrin {

namespace detail {

/// The pool of one class. It works on `TypeInfo`, so that hundreds of message classes share one copy of the code.
class CachePool;

/// Owns one data object.
struct CacheEntry {
    CacheEntry(CachePool& pool, const TypeInfo& type);
    ~CacheEntry();
    CacheEntry(const CacheEntry&) = delete;
    CacheEntry& operator=(const CacheEntry&) = delete;

    CachePool& pool;
    const DataObjectRef ref;
};

struct ReleaseEntry {
    void operator()(CacheEntry* entry) const;
};

using CacheHandle = std::unique_ptr<CacheEntry, ReleaseEntry>;

}  // namespace detail

/// A data object on loan from `ObjectCache`, or nothing. When the handle ends the object is cleared and goes back; if
/// its pool is full it is dropped without a word. Whoever keeps the contents for longer copies them.
template <class T>
class Pooled {
public:
    Pooled() = default;
    Pooled(std::nullptr_t) {}

    T* Get() const { return mHandle ? static_cast<T*>(mHandle->ref.object) : nullptr; }
    T& operator*() const { return *Get(); }
    T* operator->() const { return Get(); }
    explicit operator bool() const { return mHandle != nullptr; }

    /// Gives the object back now.
    void ReleaseToCache() { mHandle.reset(); }

private:
    friend class ObjectCache;
    explicit Pooled(detail::CacheHandle handle) : mHandle(std::move(handle)) {}

    detail::CacheHandle mHandle;
};

/// A pool for each class of data object; process-wide and safe on any thread. Its capacity is 16, unless the class
/// declares a `static constexpr uint16_t PoolSize`.
/// A pool counts as registered from the first return of an object or the first change of its capacity.
class ObjectCache {
public:
    /// An idle object or a new one; either way all its fields are zero.
    template <DataObject T>
    static Pooled<T> Get() {
        return Pooled<T>(Take(PoolOf<T>()));
    }

    /// The same, after `handler(object)` has filled it.
    template <DataObject T, class Handler>
    static Pooled<T> Get(Handler handler) {
        Pooled<T> object = Get<T>();
        handler(*object);
        return object;
    }

    /// Nothing while the class has no registered pool.
    template <DataObject T>
    static Pooled<T> TryGet() {
        return IsRegistered(PoolOf<T>()) ? Get<T>() : nullptr;
    }

    /// Gives an object back; false, with an error in the log, for an empty handle and when the pool is full.
    template <DataObject T>
    static bool Put(Pooled<T> item) {
        return Put(PoolOf<T>(), std::move(item.mHandle));
    }

    /// Like `Put`, but drops the object while its class has no registered pool.
    template <DataObject T>
    static bool TryPut(Pooled<T> item) {
        if (IsRegistered(PoolOf<T>())) return Put(std::move(item));
        delete item.mHandle.release();
        return false;
    }

    template <DataObject T>
    static void ChangeCapacity(int newCapacity) {
        ChangeCapacity(PoolOf<T>(), newCapacity);
    }

    /// Drops the idle objects of one class, or of all.
    template <DataObject T>
    static void Clear() {
        Clear(PoolOf<T>());
    }
    static void Clear();

    /// A line for each registered pool.
    static std::string GetStateInfo();

private:
    template <class T>
    static detail::CachePool& PoolOf() {
        std::optional<int> capacity;
        if constexpr (requires { T::PoolSize; }) capacity = T::PoolSize;
        static detail::CachePool& pool = PoolOf(TypeOf<T>(), capacity);
        return pool;
    }

    static detail::CachePool& PoolOf(const TypeInfo& type, std::optional<int> capacity);
    static bool IsRegistered(const detail::CachePool& pool);
    static detail::CacheHandle Take(detail::CachePool& pool);
    static bool Put(detail::CachePool& pool, detail::CacheHandle item);
    static void ChangeCapacity(detail::CachePool& pool, int newCapacity);
    static void Clear(detail::CachePool& pool);
};

}  // namespace zevrin
