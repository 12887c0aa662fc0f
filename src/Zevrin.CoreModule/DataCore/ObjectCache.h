#pragma once

#include <memory>
#include <optional>
#include <string>

#include "Zevrin.CoreModule/DataCore/DataObject.h"

namespace zevrin {

namespace detail {

/// The pool of one message class. It uses `TypeInfo` instead of a template, so that hundreds of classes share the same
/// machine code.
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

/// A handle to a data object from the `ObjectCache`, or to nothing. When the handle is destroyed, the object is cleared
/// and returns to its pool, or is deleted when the pool is full. To keep the contents for longer, copy them.
template <class T>
class Pooled {
public:
    Pooled() = default;
    Pooled(std::nullptr_t) {}

    T* Get() const { return mHandle ? static_cast<T*>(mHandle->ref.object) : nullptr; }
    T& operator*() const { return *Get(); }
    T* operator->() const { return Get(); }
    explicit operator bool() const { return mHandle != nullptr; }

    /// Returns the object to its pool now.
    void ReleaseToCache() { mHandle.reset(); }

private:
    friend class ObjectCache;
    explicit Pooled(detail::CacheHandle handle) : mHandle(std::move(handle)) {}

    detail::CacheHandle mHandle;
};

/// Has a pool for each class of data objects. The pools are shared by the whole process and thread-safe. A pool's
/// capacity is 16, unless the class declares a `static constexpr uint16_t PoolSize`. A pool becomes registered when the
/// first object is returned to it or its capacity is changed.
class ObjectCache {
public:
    /// Takes an object from the pool, or creates one. All its fields are zero.
    template <DataObject T>
    static Pooled<T> Get() {
        return Pooled<T>(Take(PoolOf<T>()));
    }

    /// Takes an object from the pool and calls `handler(object)` to fill it.
    template <DataObject T, class Handler>
    static Pooled<T> Get(Handler handler) {
        Pooled<T> object = Get<T>();
        handler(*object);
        return object;
    }

    /// Like `Get`, but returns nothing when the class has no registered pool.
    template <DataObject T>
    static Pooled<T> TryGet() {
        return IsRegistered(PoolOf<T>()) ? Get<T>() : nullptr;
    }

    /// Returns an object to its pool. For an empty handle or a full pool, logs an error and returns false.
    template <DataObject T>
    static bool Put(Pooled<T> item) {
        return Put(PoolOf<T>(), std::move(item.mHandle));
    }

    /// Like `Put`, but deletes the object when its class has no registered pool.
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

    /// Deletes the unused objects of one class, or of all classes.
    template <DataObject T>
    static void Clear() {
        Clear(PoolOf<T>());
    }
    static void Clear();

    /// Describes each registered pool on a line of its own.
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
