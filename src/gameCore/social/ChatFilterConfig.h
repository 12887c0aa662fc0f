#pragma once

#include <string>
#include <string_view>

namespace tyrsk {

/// The banned words of "textFilter.txt".
class ChatFilterConfig {
public:
    ChatFilterConfig() = delete;

    /// Adds a word for each line.
    static void LoadFromFile(std::string_view text);
    /// Each unit of a banned word becomes "*".
    static std::u16string FilterToUnicode(std::string_view text);
    /// Also true for a text that holds a "*" of its own.
    static bool IsExistFilterWord(std::string_view text);
};

}  // namespace tyrsk
