#pragma once

#include <memory>

#include "Zevrin.CoreModule/OrderedMap.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Stores the record as the newest. First removes the oldest record when the cache already has `most`.
template <class Key, class Record>
Record& KeepNewest(OrderedMap<Key, std::shared_ptr<Record>>& cache, size_t most, Key key, Record record) {
    cache.erase(key);
    if (cache.size() >= most) cache.erase(cache.begin());
    return *(cache[key] = std::make_shared<Record>(std::move(record)));
}

}  // namespace tyrsk
