#include "engine/script/SourceMap.h"

#include <charconv>

#include "engine/scene/Values.h"

namespace engine {

SourceMap::SourceMap(const std::string& scriptName, std::string_view symbols) : prefix(scriptName + ":") {
    for (const std::string_view entry : SplitList(symbols, '\n')) {
        int line = 0;
        const char* const end = entry.data() + entry.size();
        const char* const space = std::from_chars(entry.data(), end, line).ptr;
        if (line > 0 && space != end) files[line] = std::string(space + 1, end);
    }
}

std::string SourceMap::Translate(std::string message) const {
    if (files.empty()) return message;
    for (size_t at = 0; (at = message.find(prefix, at)) != std::string::npos;) {
        int line = 0;
        const char* const start = message.data() + at;
        const size_t length = std::from_chars(start + prefix.size(), message.data() + message.size(), line).ptr - start;
        std::string place(start, length);
        if (const auto file = files.lower_bound(line); file != files.end()) {
            place = file->second + ":" + std::to_string(line - file->first + 1);
        }
        message.replace(at, length, place);
        at += place.size();
    }
    return message;
}

}  // namespace engine
