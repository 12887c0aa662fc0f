#pragma once

#include <cstdint>
#include <optional>
#include <set>
#include <string>
#include <string_view>

#include "Zevrin.CoreModule/Format.h"

namespace tyrsk {

/// The texts that the player sees, by key. If a key has no text, the key itself is shown.
class StringConfig {
public:
    StringConfig() = delete;

    /// Loads the texts that are built into the client, if there are any. They are needed before the configuration has
    /// been loaded.
    static void LoadFromResources();

    /// Adds all lines of the form key:text, without trimming them. Ignores lines without a colon. Replaces the loading
    /// tips. Does nothing when `content` is blank. Throws FormatError at the first line that is not UTF-8.
    static void LoadFromFile(std::string_view content);

    /// Removes the key when `val` is nullopt. An empty text is stored like any other text.
    static void SetValue(std::string_view key, std::optional<std::string_view> val);

    static std::string GetValue(std::string_view key);
    /// Returns the text of the key "<type>_<id>", such as "E_Guild_1001".
    static std::string GetValue(std::string_view type, int64_t id);

    /// Returns the text with `args` inserted. Throws FormatError when an argument is missing.
    template <class... Args>
    static std::string GetFormatValue(std::string_view key, const Args&... args) {
        return zevrin::Format(GetValue(key), args...);
    }

    template <class... Args>
    static std::string GetFormatValueById(std::string_view type, int64_t id, const Args&... args) {
        return zevrin::Format(GetValue(type, id), args...);
    }

    /// Returns a random text whose key begins with "LoadingTip_". Empty when there is none.
    static std::string RandomLoadingTip();

    static bool Contains(std::string_view key);

    /// Returns the keys without a text that have been requested since the last call. Tests use it to find missing
    /// texts.
    static std::set<std::string> TakeMissingKeys();
};

}  // namespace tyrsk
