/// JSON for every reflected record (REFLECT in Reflect.h): the keys are the field names, exactly as spelled.
#pragma once

#include <string>
#include <string_view>
#include <utility>

#include "Zevrin.CoreModule/DataCore/TypeInfo.h"

namespace zevrin {

/// What to do with a key that is no field. Data from outside may be newer than the client; our own content is checked.
enum class UnknownKeys { Ignore, Reject };

/// What to do with an item of a list that has a value which its field cannot hold.
enum class UnfitItems { Reject, LeaveOut };

namespace JsonHelper {

void Overwrite(std::string_view jsonText, const TypeInfo& type, void* record, UnknownKeys unknownKeys,
               UnfitItems unfitItems);
std::string ToJson(const TypeInfo& type, const void* record);

/// Fills the fields that the JSON object names; the others, and those given as null, keep their values. Lists are
/// replaced whole. Malformed text, or a value that its field cannot hold, throws FormatError ("data[3].id: expected an
/// integer") and leaves the record as it was.
template <class T>
void Overwrite(std::string_view jsonText, T& record, UnknownKeys unknownKeys = UnknownKeys::Ignore,
               UnfitItems unfitItems = UnfitItems::Reject) {
    T changed = record;
    Overwrite(jsonText, TypeOf<T>(), &changed, unknownKeys, unfitItems);
    record = std::move(changed);
}

/// The same over a new record.
template <class T>
T Parse(std::string_view jsonText, UnknownKeys unknownKeys = UnknownKeys::Ignore,
        UnfitItems unfitItems = UnfitItems::Reject) {
    T record{};
    Overwrite(jsonText, TypeOf<T>(), &record, unknownKeys, unfitItems);
    return record;
}

/// Every field in declaration order, without spaces.
template <class T>
std::string ToJson(const T& record) {
    return ToJson(TypeOf<T>(), &record);
}

}  // namespace JsonHelper
}  // namespace zevrin
