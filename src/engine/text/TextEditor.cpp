#include "engine/text/TextEditor.h"

#include <algorithm>
#include <utility>

#include "Zevrin.CoreModule/Utf16.h"
#include "engine/text/RichText.h"

namespace engine {

namespace {

constexpr char32_t kDelete = 0x7f;
constexpr char32_t kLastSingleUnit = 0xffff;

bool IsDigit(char32_t c) {
    return c >= U'0' && c <= U'9';
}
bool IsLetter(char32_t c) {
    return (c >= U'a' && c <= U'z') || (c >= U'A' && c <= U'Z');
}

bool Suits(TextEditor::Content content, const std::string& text, size_t position, char32_t character) {
    using enum TextEditor::Content;
    if (content == Any) return true;
    if (content == Alphanumeric) return IsDigit(character) || IsLetter(character);
    if (position == 0 && text.starts_with('-')) return false;
    if (character == U'.') return content == Decimal && text.find('.') == std::string::npos;
    return IsDigit(character) || (character == U'-' && position == 0);
}

}  // namespace

void TextEditor::SetText(std::string newText) {
    Replace(std::move(newText), std::string::npos);
}

void TextEditor::SetRich(bool isRich) {
    rich = isRich;
    Replace(text, caret);
}

void TextEditor::Replace(std::string newText, size_t newCaret) {
    text = std::move(newText);
    RichText parsed;
    parsed.Parse(text, rich);
    stops.assign(1, 0);
    for (const TextItem& item : parsed.items) {
        const size_t end = item.link >= 0 ? parsed.links[item.link].end : item.end;
        if (end > stops.back()) stops.push_back(end);
    }
    // Closing tags at the very end go with the last thing that shows.
    if (stops.size() > 1) stops.pop_back();
    if (!text.empty()) stops.push_back(text.size());
    MoveTo(newCaret);
}

void TextEditor::MoveTo(size_t position, bool select) {
    caret = *std::ranges::lower_bound(stops, std::min(position, text.size()));
    if (!select) anchor = caret;
}

void TextEditor::Step(int direction, bool select) {
    if (HasSelection() && !select) return MoveTo(direction < 0 ? SelectionBegin() : SelectionEnd());
    if (direction > 0) return MoveTo(caret + 1, select);
    MoveTo(caret > 0 ? *(std::ranges::lower_bound(stops, caret) - 1) : 0, select);
}

std::string TextEditor::Selection() const {
    return text.substr(SelectionBegin(), SelectionEnd() - SelectionBegin());
}

void TextEditor::SelectAll() {
    anchor = 0;
    caret = text.size();
}

char32_t TextEditor::Admit(const std::string& current, size_t position, char32_t character) const {
    if (character == U'\n' ? !rules.multiline : character < U' ' || character == kDelete) return 0;
    if (!Suits(rules.content, current, position, character)) return 0;
    if (!rules.validator) return character;
    const auto index = static_cast<int>(zevrin::Utf16Length(std::string_view(current).substr(0, position)));
    return rules.validator(current, index, character);
}

void TextEditor::Insert(std::string_view typed) {
    const size_t begin = SelectionBegin();
    std::string edited = text.substr(0, begin) + text.substr(SelectionEnd());
    auto units = static_cast<int>(zevrin::Utf16Length(edited));
    size_t position = begin;
    for (size_t offset = 0; offset < typed.size();) {
        const char32_t character = Admit(edited, position, zevrin::NextCodePoint(typed, offset));
        if (character == 0) continue;
        units += character > kLastSingleUnit ? 2 : 1;
        if (rules.limit > 0 && units > rules.limit) break;

        std::string bytes;
        zevrin::AppendUtf8(bytes, character);
        edited.insert(position, bytes);
        position += bytes.size();
    }
    if (position > begin) Replace(std::move(edited), position);
}

void TextEditor::Erase(int direction) {
    if (!HasSelection()) Step(direction, true);
    Replace(text.substr(0, SelectionBegin()) + text.substr(SelectionEnd()), SelectionBegin());
}

}  // namespace engine
