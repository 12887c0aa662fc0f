#include "Zevrin.CoreModule/DataCore/ObjectCache.h"

#include <atomic>
#include <mutex>

#include "Zevrin.CoreModule/ObjectPool.h"
#include "Zevrin.CoreModule/OrderedMap.h"

namespace zevrin {
namespace detail {

class CachePool {
public:
    CachePool(const TypeInfo& type, int capacity)
        : idle([this, &type] { return std::make_unique<CacheEntry>(*this, type); }, {},
               [](CacheEntry& entry) { Clear(entry.ref); }, capacity) {
        idle.SetItemName(std::string(type.fullName));
    }

    ObjectPool<CacheEntry>& Register() {
        registered.store(true, std::memory_order_relaxed);
        return idle;
    }

    ObjectPool<CacheEntry> idle;
    std::atomic<bool> registered = false;
};

CacheEntry::CacheEntry(CachePool& pool, const TypeInfo& type) : pool(pool), ref(type, type.create()) {}

CacheEntry::~CacheEntry() {
    ref.type->destroy(ref.object);
}

void ReleaseEntry::operator()(CacheEntry* entry) const {
    entry->pool.Register().TryPut(std::unique_ptr<CacheEntry>(entry));
}

}  // namespace detail

namespace {

using detail::CacheEntry;
using detail::CacheHandle;
using detail::CachePool;

struct PoolManager {
    std::mutex mutex;
    OrderedMap<const TypeInfo*, CachePool> pools;
};

PoolManager& Manager() {
    // Never destroyed, because a handle may be destroyed while the process exits.
    static auto* manager = new PoolManager;
    return *manager;
}

}  // namespace

CachePool& ObjectCache::PoolOf(const TypeInfo& type, std::optional<int> capacity) {
    std::lock_guard lock(Manager().mutex);
    return Manager().pools.try_emplace(&type, type, capacity.value_or(IObjectPool::kDefaultCapacity)).first->second;
}

bool ObjectCache::IsRegistered(const CachePool& pool) {
    return pool.registered;
}

CacheHandle ObjectCache::Take(CachePool& pool) {
    return CacheHandle(pool.idle.Get().release());
}

bool ObjectCache::Put(CachePool& pool, CacheHandle item) {
    return pool.Register().Put(std::unique_ptr<CacheEntry>(item.release()));
}

void ObjectCache::ChangeCapacity(CachePool& pool, int newCapacity) {
    pool.Register().ChangeCapacity(newCapacity);
}

void ObjectCache::Clear(CachePool& pool) {
    pool.idle.Clear();
}

void ObjectCache::Clear() {
    std::lock_guard lock(Manager().mutex);
    for (auto& [type, pool] : Manager().pools) Clear(pool);
}

std::string ObjectCache::GetStateInfo() {
    std::lock_guard lock(Manager().mutex);
    std::string info;
    for (const auto& [type, pool] : Manager().pools) {
        if (pool.registered) info += pool.idle.ToString() + '\n';
    }
    return info;
}

}  // namespace zevrin
