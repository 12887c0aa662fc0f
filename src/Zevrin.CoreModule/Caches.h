#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "Zevrin.CoreModule/ObjectPool.h"

// Pools of temporary containers, which keep their memory between uses. Each pool is shared by the whole process and
// thread-safe. Use them only in code that runs every frame; elsewhere a local container is simpler.

namespace zevrin {

template <class T>
class ListCache {
public:
    /// A list that is cleared and returned to the pool when the handle is destroyed.
    using List = typename ObjectPool<std::vector<T>>::Lease;

    static List Get() { return Pool().Rent(); }
    static bool Put(List list) { return Pool().Put(std::unique_ptr<std::vector<T>>(list.release())); }

private:
    static ObjectPool<std::vector<T>>& Pool() {
        static auto* pool = new ObjectPool<std::vector<T>>([] { return std::make_unique<std::vector<T>>(); }, {},
                                                           [](std::vector<T>& list) { list.clear(); });
        return *pool;
    }
};

class StringBuilderCache {
public:
    using Builder = std::unique_ptr<std::string>;

    static constexpr size_t MAX_BUILDER_SIZE = 1024;

    /// Returns an empty string with room for at least `capacity` bytes.
    static Builder Acquire(size_t capacity);
    static std::string GetAndRelease(Builder builder);
    /// Returns the builder to the pool. Destroys it and returns false when its capacity is above `MAX_BUILDER_SIZE`.
    static bool Release(Builder builder);
};

/// Pools byte arrays for decompressed data.
class MemoryStreamCache {
public:
    using Stream = std::unique_ptr<std::vector<uint8_t>>;

    /// Returns an empty stream.
    static Stream Get();
    /// Returns the stream to the pool. False when the pool is full or `stream` is null.
    static bool Release(Stream stream);
    static void Clear();
};

}  // namespace zevrin
