#pragma once

#include <map>
#include <string>
#include <string_view>

namespace engine {

/// Texts by key, and their form in a file: a line "key=value" for each, with "%", "=" and line ends escaped as %XX.
struct TextStore {
    /// Lines that are not of that form are skipped.
    static TextStore Parse(std::string_view text);
    std::string ToText() const;

    std::string Get(std::string_view key, std::string_view fallback = {}) const;
    /// Answers whether anything changed.
    bool Set(std::string_view key, std::string_view value);
    void Remove(std::string_view key);
    bool operator==(const TextStore&) const = default;

    std::map<std::string, std::string, std::less<>> values;
};

}  // namespace engine
