#include "engine/script/ScriptJson.h"

#include <simdjson.h>

#include "Zevrin.CoreModule/Strings.h"

namespace engine {
namespace {

using simdjson::dom::element;

ScriptValue Convert(element json) {
    if (json.is_bool()) return bool(json);
    if (json.is_int64()) return int64_t(json);
    if (json.is_number()) return double(json);
    if (json.is_string()) return std::string(std::string_view(json));
    if (json.is_null()) return {};

    ScriptEntries entries;
    if (json.is_array()) {
        for (const element item : simdjson::dom::array(json)) entries.emplace_back(entries.size() + 1, Convert(item));
    } else {
        for (const auto [key, item] : simdjson::dom::object(json))
            entries.emplace_back(std::string(key), Convert(item));
    }
    return ScriptValue::Table(std::move(entries));
}

}  // namespace

ScriptValue ParseJsonForScript(std::string_view text) {
    const simdjson::padded_string padded(WithoutByteOrderMark(text));
    simdjson::dom::parser parser;
    element document;
    if (const auto error = parser.parse(padded).get(document)) {
        throw FormatError(std::string("malformed JSON: ") + simdjson::error_message(error));
    }
    return Convert(document);
}

}  // namespace engine
