#pragma once

#include <memory>

#include "Zevrin.CoreModule/OrderedMap.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Files the record as the newest, and drops the oldest of a cache that has `most` already.
template <class Key, class Record>
Record& KeepNewest(OrderedMap<Key, std::shared_ptr<Record>>& cache, size_t most, Key key, Record record) {
    cache.erase(key);
    if (cache.size() >= most) cache.erase(cache.begin());
    return *(cache[key] = std::make_shared<Record>(std::move(record)));
}

}  // namespace tyrsk
