/// Reads and writes JSON for every record that is declared with REFLECT (Reflect.h). The keys are the exact field
/// names.
#pragma once

#include <string>
#include <string_view>
#include <utility>

#include "Zevrin.CoreModule/DataCore/TypeInfo.h"

namespace zevrin {

/// What to do with a key that has no field. Ignore it in data from outside, which may be newer than the client. Reject
/// it in our own content, to find mistakes.
enum class UnknownKeys { Ignore, Reject };

/// What to do with a list item when one of its values does not fit the field.
enum class InvalidItems { Reject, Skip };

namespace JsonHelper {

void Overwrite(std::string_view jsonText, const TypeInfo& type, void* record, UnknownKeys unknownKeys,
               InvalidItems invalidItems);
std::string ToJson(const TypeInfo& type, const void* record);

/// Sets the fields that the JSON object contains. Missing fields and fields given as null keep their values. A vector
/// is replaced as a whole. If the text is malformed or a value does not fit its field, throws a FormatError such as
/// "data[3].id: expected an integer" and does not change the record.
template <class T>
void Overwrite(std::string_view jsonText, T& record, UnknownKeys unknownKeys = UnknownKeys::Ignore,
               InvalidItems invalidItems = InvalidItems::Reject) {
    T changed = record;
    Overwrite(jsonText, TypeOf<T>(), &changed, unknownKeys, invalidItems);
    record = std::move(changed);
}

/// Like Overwrite, but returns a new record.
template <class T>
T Parse(std::string_view jsonText, UnknownKeys unknownKeys = UnknownKeys::Ignore,
        InvalidItems invalidItems = InvalidItems::Reject) {
    T record{};
    Overwrite(jsonText, TypeOf<T>(), &record, unknownKeys, invalidItems);
    return record;
}

/// Writes every field in the order of declaration, without spaces.
template <class T>
std::string ToJson(const T& record) {
    return ToJson(TypeOf<T>(), &record);
}

}  // namespace JsonHelper
}  // namespace zevrin
