#include "Zevrin.CoreModule/WordFilter.h"

#include <algorithm>

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Utf16.h"

namespace zevrin {
namespace {

std::string UnitText(char16_t unit) {
    return ToUtf8(std::u16string_view(&unit, 1));
}

}  // namespace

WordFilter::WordFilter() {
    AddWord("<size=");
}

void WordFilter::AddWord(std::string_view word) {
    if (word.empty()) return;
    TreeItem* node = &root;
    for (const char16_t unit : ToUtf16(word)) node = &node->childs[unit];
    node->isEnd = true;
}

int WordFilter::TestHit(std::u16string_view content, int pos) const {
    const TreeItem* node = &root;
    for (size_t i = pos; i < content.size(); ++i) {
        node = node->HitChild(content[i]);
        if (!node) break;
        if (node->isEnd) return static_cast<int>(i) - pos + 1;
    }
    return 0;
}

std::u16string WordFilter::FilterToUnicode(std::string_view content, char16_t replaceChar) const {
    std::u16string units = ToUtf16(content);
    for (int pos = 0; pos < std::ssize(units);) {
        const int length = TestHit(units, pos);
        std::fill_n(units.begin() + pos, length, replaceChar);
        pos += std::max(length, 1);
    }
    return units;
}

std::string WordFilter::ToString() const {
    std::string text;
    for (const auto& [unit, node] : root.childs)
        AppendFormat(text, "{0}={1}\n", UnitText(unit), node.ToFormatString("\t"));
    return text;
}

const WordFilter::TreeItem* WordFilter::TreeItem::HitChild(char16_t unit) const {
    const auto found = childs.find(unit);
    return found == childs.end() ? nullptr : &found->second;
}

std::string WordFilter::TreeItem::ToFormatString(const std::string& indent) const {
    std::string text = Format("{0}isEnd = {1}\n", indent, isEnd);
    for (const auto& [unit, child] : childs) {
        AppendFormat(text, "{0}{1}= {{\n{2}\n{0}}}\n", indent, UnitText(unit), child.ToFormatString(indent + '\t'));
    }
    return text;
}

}  // namespace zevrin
