#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Zevrin.CoreModule/DataCore/Json.h"
#include "pack/SourceFile.h"

namespace pack {

/// Merges several JSON texts into one: joins objects member by member, and appends arrays. Fails, with file and line,
/// if a text is malformed, or if a key has two values that are neither both objects nor both arrays.
std::string MergeJson(const std::vector<const SourceFile*>& files);

/// Returns the line of the value at a path such as "data[3].id". Returns 1 if there is no such value.
int LineOfValue(const SourceFile& file, std::string_view path);

/// Reads a JSON file with `parse`, a function like JsonHelper::Parse. Fails, with file and line, if a value does not
/// fit its field, or if a key has no field.
template <class Parse>
auto ParseStrictly(const SourceFile& file, Parse parse) {
    try {
        return parse(file.text, zevrin::UnknownKeys::Reject);
    } catch (const zevrin::FormatError& error) {
        const std::string_view message = error.what();  // begins with the value's path
        file.Fail(LineOfValue(file, message.substr(0, message.find(':'))), error.what());
    }
}

/// Fails like ParseStrictly if the client could not read the file as a Record.
template <class Record>
void CheckFields(const SourceFile& file) {
    ParseStrictly(file, [](std::string_view text, zevrin::UnknownKeys unknownKeys) {
        return zevrin::JsonHelper::Parse<Record>(text, unknownKeys);
    });
}

}  // namespace pack
