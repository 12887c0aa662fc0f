#pragma once

#include <string>
#include <string_view>

namespace tyrsk {

/// The banned words of "textFilter.txt".
class ChatFilterConfig {
public:
    ChatFilterConfig() = delete;

    /// Adds one word per line.
    static void LoadFromFile(std::string_view text);
    /// Replaces each UTF-16 unit of a banned word with "*".
    static std::u16string FilterToUnicode(std::string_view text);
    /// Also returns true when the text itself contains a "*".
    static bool IsExistFilterWord(std::string_view text);
};

}  // namespace tyrsk
