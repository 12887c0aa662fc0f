/*
 * Keeps an input field's UTF-8 text together with a table of the byte offsets at which the caret
 * may stand. SetText, SetRich, Insert and Erase hand their result to Replace, which parses the
 * text, rebuilds the table and places the caret. Moves and word selection work on indices into
 * this table, so tags, links and joined emoji need no special cases there. Typed text first passes
 * through ApplyRules, one character at a time.
 */
#include "engine/text/TextEditor.h"

#include <utf8proc.h>

#include <algorithm>
#include <utility>

#include "Zevrin.CoreModule/Utf16.h"
#include "engine/text/RichText.h"

namespace engine {

namespace {

constexpr char32_t kDelete = 0x7f;
constexpr char32_t kLastSingleUnit = 0xffff;
/// Sprites and gaps are treated like this character, which stands for an object in a text.
constexpr char32_t kAnyPicture = 0xfffc;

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
    // Nothing may be typed in front of a leading minus, not even a digit.
    if (position == 0 && text.starts_with('-')) return false;
    if (character == U'.') return content == Decimal && text.find('.') == std::string::npos;
    return IsDigit(character) || (content == Decimal && character == U'-' && position == 0);
}

}  // namespace

TextEditor::Kind TextEditor::KindOf(char32_t character) {
    // The range tests depend on the order of utf8proc's categories. Control codes follow the
    // spaces, so a newline is a blank. The category of "_" lies just before the first sign
    // category, so "snake_case" is a single word.
    const utf8proc_category_t category = utf8proc_category(int(character));
    if (category >= UTF8PROC_CATEGORY_ZS && category <= UTF8PROC_CATEGORY_CC) return Kind::Blank;
    return category >= UTF8PROC_CATEGORY_PD && category <= UTF8PROC_CATEGORY_SO ? Kind::Sign : Kind::Letter;
}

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
    stops.assign(1, {});
    char32_t previous = 0;
    utf8proc_int32_t state = 0;
    for (const TextItem& item : parsed.items) {
        const char32_t character = item.character ? item.character : kAnyPicture;
        const bool isJoined = !utf8proc_grapheme_break_stateful(int(previous), int(character), &state);
        const size_t end = item.link >= 0 ? parsed.links[item.link].end : item.end;
        // A joined code point moves the last stop instead of adding one: "e" ends at 1, and a
        // following U+0301 moves that stop to 3. All items of a link have the link's end, so they
        // share one stop.
        if (!isJoined && end > stops.back().position) stops.push_back({end, KindOf(character)});
        stops.back().position = end;
        previous = character;
    }
    // Tags that close at the very end belong to the last visible item.
    if (stops.size() == 1 && !text.empty()) stops.emplace_back();
    // The last stop must equal the text's size, because StopAt clamps to that size and relies on
    // finding a stop there.
    if (stops.size() > 1) stops.back().position = text.size();
    MoveTo(newCaret);
}

size_t TextEditor::StopAt(size_t position) const {
    return size_t(std::ranges::lower_bound(stops, std::min(position, text.size()), {}, &CaretStop::position) -
                  stops.begin());
}

void TextEditor::MoveTo(size_t position, bool select) {
    caret = stops[StopAt(position)].position;
    if (!select) anchor = caret;
}

void TextEditor::Step(int direction, bool select, StepUnit unit) {
    if (HasSelection() && !select) return MoveTo(direction < 0 ? SelectionBegin() : SelectionEnd());
    size_t stop = StopAt(caret);
    const auto skip = [&](Kind kind) {
        const size_t from = stop;
        if (direction < 0) {
            while (stop > 0 && stops[stop].before == kind) --stop;
        } else {
            while (stop + 1 < stops.size() && stops[stop + 1].before == kind) ++stop;
        }
        return stop != from;
    };
    if (unit == StepUnit::Character) {
        stop = direction < 0 ? std::max<size_t>(stop, 1) - 1 : std::min(stop + 1, stops.size() - 1);
    } else {
        // Blanks are skipped before the word when going back and after it when going forward, so
        // that both lead to the start of a word. In "ab, cd", steps forward from 0 stop at 2, 4
        // and 6.
        if (direction < 0) skip(Kind::Blank);
        skip(Kind::Letter) || skip(Kind::Sign);
        if (direction > 0) skip(Kind::Blank);
    }
    MoveTo(stops[stop].position, select);
}

std::string TextEditor::Selection() const {
    return text.substr(SelectionBegin(), SelectionEnd() - SelectionBegin());
}

void TextEditor::SelectAll() {
    anchor = 0;
    caret = text.size();
}

void TextEditor::SelectWord() {
    const size_t stop = StopAt(caret);
    size_t begin = stop;
    size_t end = stop;
    // The character after the caret decides, or the last one if the caret is at the end. Between
    // "ab" and a blank, the blank is selected.
    const Kind kind = stops[std::min(stop + 1, stops.size() - 1)].before;
    while (begin > 0 && stops[begin].before == kind) --begin;
    while (end + 1 < stops.size() && stops[end + 1].before == kind) ++end;
    anchor = stops[begin].position;
    caret = stops[end].position;
}

char32_t TextEditor::ApplyRules(const std::string& current, size_t position, char32_t character) const {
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
        // Each character is judged against the text with the earlier ones already in it. Pasting
        // "1.2.3" as Decimal into an empty field gives "1.23".
        const char32_t character = ApplyRules(edited, position, zevrin::NextCodePoint(typed, offset));
        if (character == 0) continue;
        units += character > kLastSingleUnit ? 2 : 1;
        // Refused characters are skipped, but the first one beyond the limit ends the insertion,
        // even if a narrower one after it would fit.
        if (rules.limit > 0 && units > rules.limit) break;

        std::string bytes;
        zevrin::AppendUtf8(bytes, character);
        edited.insert(position, bytes);
        position += bytes.size();
    }
    if (position > begin) Replace(std::move(edited), position);
}

void TextEditor::Erase(int direction, StepUnit unit) {
    if (!HasSelection()) Step(direction, true, unit);
    Replace(text.substr(0, SelectionBegin()) + text.substr(SelectionEnd()), SelectionBegin());
}

}  // namespace engine
