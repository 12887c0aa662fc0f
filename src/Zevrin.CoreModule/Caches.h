#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "Zevrin.CoreModule/ObjectPool.h"

// Scratch containers that keep their storage between uses. All are process-wide and safe on any thread. They pay off
// only on paths that run every frame; elsewhere a local container is simpler.

namespace zevrin {

template <class T>
class ListCache {
public:
    /// Goes back, emptied, when the handle ends.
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

    /// An empty builder with room for at least `capacity` bytes.
    static Builder Acquire(size_t capacity);
    static std::string GetAndRelease(Builder builder);
    /// False for a builder that has grown beyond `MAX_BUILDER_SIZE`, which is not kept.
    static bool Release(Builder builder);
};

/// Byte arrays to unpack into.
class MemoryStreamCache {
public:
    using Stream = std::unique_ptr<std::vector<uint8_t>>;

    /// An empty stream.
    static Stream Get();
    /// Whether the cache kept it.
    static bool Release(Stream stream);
    static void Clear();
};

}  // namespace zevrin
