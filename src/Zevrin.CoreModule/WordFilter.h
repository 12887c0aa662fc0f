#pragma once

#include <map>
#include <string>
#include <string_view>

namespace zevrin {

/// Replaces banned words in a text. Words must match exactly, including the letter case. If several words match at a
/// position, the shortest is replaced.
class WordFilter {
public:
    /// Creates a filter that bans only "<size=".
    WordFilter();

    /// Bans a word. Ignores an empty one.
    void AddWord(std::string_view word);

    /// The length of the banned word that starts at UTF-16 unit `pos`, or 0 when there is none.
    int TestHit(std::u16string_view content, int pos) const;

    /// Returns `content` with every UTF-16 unit of a banned word replaced by `replaceChar`.
    std::u16string FilterToUnicode(std::string_view content, char16_t replaceChar) const;

    /// Lists all banned words as a tree, for debugging.
    std::string ToString() const;

private:
    struct TreeItem {
        std::map<char16_t, TreeItem> childs;
        bool isEnd = false;

        const TreeItem* HitChild(char16_t unit) const;
        std::string ToFormatString(const std::string& indent) const;
    };

    TreeItem root;
};

}  // namespace zevrin
