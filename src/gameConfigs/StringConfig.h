#pragma once

#include <cstdint>
#include <optional>
#include <set>
#include <string>
#include <string_view>

#include "Zevrin.CoreModule/Format.h"

namespace tyrsk {

/// The display texts, by key. A key without a text stands for itself, so a missing text shows on screen as its key.
class StringConfig {
public:
    StringConfig() = delete;

    /// Loads the texts built into the application, if there are any: those needed before the configuration has arrived.
    static void LoadFromResources();

    /// Adds lines of the form key:text, neither part trimmed; a line without a colon is a comment. The loading tips
    /// become those of this text. A blank text changes nothing. Throws FormatError at the first line that is not UTF-8.
    static void LoadFromFile(std::string_view content);

    /// Without a value the key is removed.
    static void SetValue(std::string_view key, std::optional<std::string_view> val);

    static std::string GetValue(std::string_view key);
    /// The text of the key made of the type, "_" and the id: ("E_Guild", 1001) asks for "E_Guild_1001".
    static std::string GetValue(std::string_view type, int64_t id);

    /// The text used as a format. Throws FormatError when it asks for an argument that is not given.
    template <class... Args>
    static std::string GetFormatValue(std::string_view key, const Args&... args) {
        return zevrin::Format(GetValue(key), args...);
    }

    template <class... Args>
    static std::string GetFormatValueById(std::string_view type, int64_t id, const Args&... args) {
        return zevrin::Format(GetValue(type, id), args...);
    }

    /// The text of one of the "LoadingTip_" keys; empty when there is none.
    static std::string RandomLoadingTip();

    static bool Contains(std::string_view key);

    /// The keys that were asked for in vain since the last call, so that tests can find the texts that content lacks.
    static std::set<std::string> TakeMissingKeys();
};

}  // namespace tyrsk
