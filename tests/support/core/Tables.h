#pragma once

#include <string>
#include <string_view>

#include "Zevrin.CoreModule/DataCore/Json.h"

namespace support {

/// Adds records to a table of the current runtime. Throws if a key is not a field of the record.
///
///     support::AddRecords<config::ItemTmpl>(R"({"id": 1, "name": "灵草"}, {"id": 2})");
template <class Record>
void AddRecords(std::string_view records) {
    Record::configs().AddConfigsByJson("{\"data\":[" + std::string(records) + "]}", zevrin::UnknownKeys::Reject);
}

}  // namespace support
