#pragma once

#include <cstddef>
#include <vector>

namespace engine {

/// How many steps ahead a loop loads objects into the processor's cache. This makes large crowds faster, whose objects
/// neither fit in the cache nor lie in memory order.
constexpr size_t kLookAhead = 6;
constexpr size_t kCacheLine = 64;

/// Starts loading an object into the processor's cache. Safe for any address.
template <size_t kBytes>
void Prefetch(const void* object) {
    for (size_t offset = 0; offset < kBytes; offset += kCacheLine) {
        __builtin_prefetch(static_cast<const char*>(object) + offset);
    }
}

template <class T>
void PrefetchItems(const std::vector<T>& items) {
    const char* const first = reinterpret_cast<const char*>(items.data());
    for (size_t offset = 0; offset < items.size() * sizeof(T); offset += kCacheLine) Prefetch<1>(first + offset);
}

template <class T, class Visit>
void ForEachFetchingAhead(const std::vector<T*>& objects, Visit visit) {
    for (size_t i = 0; i < objects.size(); ++i) {
        if (i + kLookAhead < objects.size()) Prefetch<sizeof(T)>(objects[i + kLookAhead]);
        visit(objects[i]);
    }
}

}  // namespace engine
