#pragma once

// For the regions' lists that are null until they have arrived.

#include <cstdint>
#include <memory>
#include <vector>

namespace tyrsk {

template <class Record>
using RecordList = std::shared_ptr<std::vector<Record>>;

/// The list, made empty when it is missing.
template <class Record>
std::vector<Record>& Ensure(RecordList<Record>& list) {
    if (!list) list = std::make_shared<std::vector<Record>>();
    return *list;
}

/// The place of the last record with that id, or -1.
template <class Record>
int LastIndexOf(const RecordList<Record>& list, int32_t Record::*key, int32_t id) {
    int index = list ? static_cast<int>(list->size()) - 1 : -1;
    while (index >= 0 && (*list)[index].*key != id) --index;
    return index;
}

/// False for the place -1.
template <class Record>
bool RemoveAt(const RecordList<Record>& list, int index) {
    if (index >= 0) list->erase(list->begin() + index);
    return index >= 0;
}

}  // namespace tyrsk
