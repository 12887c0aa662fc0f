#pragma once

#include <map>
#include <string>
#include <string_view>

namespace engine {

/// Texts by key. In a file, each text is a line "key=value", in which "%", "=" and line ends are escaped as %XX.
struct TextStore {
    /// Skips lines without "=".
    static TextStore Parse(std::string_view text);
    std::string ToText() const;

    std::string Get(std::string_view key, std::string_view fallback = {}) const;
    /// Returns whether anything has changed.
    bool Set(std::string_view key, std::string_view value);
    void Remove(std::string_view key);
    bool operator==(const TextStore&) const = default;

    std::map<std::string, std::string, std::less<>> values;
};

}  // namespace engine
