#pragma once

// Helpers for the regions' lists. A list is null until the server has sent data for it.

#include <cstdint>
#include <memory>
#include <vector>

namespace tyrsk {

template <class Record>
using RecordList = std::shared_ptr<std::vector<Record>>;

/// Returns the list. Creates an empty one when it is null.
template <class Record>
std::vector<Record>& Ensure(RecordList<Record>& list) {
    if (!list) list = std::make_shared<std::vector<Record>>();
    return *list;
}

/// The index of the last record whose `key` field is `id`, or -1.
template <class Record>
int LastIndexOf(const RecordList<Record>& list, int32_t Record::*key, int32_t id) {
    int index = list ? static_cast<int>(list->size()) - 1 : -1;
    while (index >= 0 && (*list)[index].*key != id) --index;
    return index;
}

template <class Record>
bool RemoveAt(const RecordList<Record>& list, int index) {
    if (index >= 0) list->erase(list->begin() + index);
    return index >= 0;
}

}  // namespace tyrsk
