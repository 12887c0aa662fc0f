#pragma once

#include <map>
#include <string>
#include <string_view>

namespace zevrin {

/// Masks banned words. Matching is exact, by UTF-16 unit, and the shortest word at a position wins.
class WordFilter {
public:
    /// Every filter bans the tag that sets the text size.
    WordFilter();

    /// An empty word is ignored.
    void AddWord(std::string_view word);

    /// The length of the banned word that starts at unit `pos`, or 0.
    int TestHit(std::u16string_view content, int pos) const;

    /// `content` with each unit of each banned word replaced.
    std::u16string FilterToUnicode(std::string_view content, char16_t replaceChar) const;

    /// A dump of the trie, for debugging.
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
