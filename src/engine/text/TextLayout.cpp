/*
 * Measures the items of a rich text, finds where lines may break, and wraps and aligns them.
 * SetText fills three arrays with one entry per item: the parsed items, their places and their
 * break marks. Everything else relies on these having equal lengths. Arrange then fills the lines
 * and the x positions, which LinkAt, GapAt and GapPosition read. Ellipsize shortens the three
 * arrays but not the lines, so it has to come between SetText and Arrange.
 */
#include "engine/text/TextLayout.h"

#include <linebreak.h>

#include <algorithm>
#include <cmath>
#include <mutex>

#include "engine/text/Font.h"

namespace engine {

namespace {

/// How far the middle of a Chinese character is above the baseline, as a fraction of the font size.
constexpr float kInkCentre = 0.35f;
constexpr float kSpriteScale = 1.2f;
constexpr float kBlanksInTab = 4;
/// A tolerance for rounding errors. A text must not wrap in a box that is exactly as wide as the text.
constexpr float kWrapTolerance = 0.05f;
constexpr char32_t kEllipsis = U'…';
/// For line breaking, sprites are treated like this character, and gaps like blanks.
constexpr char32_t kAnyIdeograph = U'一';

bool IsNewline(const TextItem& item) {
    return item.character == U'\n';
}
bool IsBlank(const TextItem& item) {
    return item.character == U' ' || item.character == U'\t' || item.kind == TextItem::Kind::Space;
}

float CharacterAdvance(const Font& font, char32_t character, const TextFormat& format) {
    // A tab has a fixed width of four blanks and does not align to columns.
    if (character == U'\t') return font.Advance(U' ') * format.size * kBlanksInTab;
    if (character < U' ') return 0;
    return font.Advance(character) * format.size + format.letterSpacing;
}

}  // namespace

void TextLayout::SetText(const Font& font, std::string_view source, bool tags, const TextFormat& newFormat) {
    format = newFormat;
    text.Parse(source, tags);
    lines.clear();
    places.clear();
    for (const TextItem& item : text.items) {
        switch (item.kind) {
            case TextItem::Kind::Character:
                places.push_back({0, CharacterAdvance(font, item.character, format)});
                break;
            case TextItem::Kind::Sprite: places.push_back({0, SpriteSize()}); break;
            case TextItem::Kind::Space: places.push_back({0, item.space}); break;
        }
    }
    FindBreaks();
}

void TextLayout::FindBreaks() {
    static std::once_flag initialised;
    std::call_once(initialised, init_linebreak);

    thread_local std::vector<utf32_t> characters;
    characters.clear();
    for (const TextItem& item : text.items) {
        // libunibreak aborts on U+FFFF and on the letters of flags. Treat all characters from U+FFFF on as ideographs,
        // because nearly all of them break like these.
        const bool known = item.kind == TextItem::Kind::Character && item.character < 0xFFFF;
        characters.push_back(IsBlank(item) ? U' ' : known ? item.character : kAnyIdeograph);
    }
    breaks.resize(characters.size());
    if (!characters.empty()) set_linebreaks_utf32(characters.data(), characters.size(), "zh", breaks.data());
    // The marks become plain flags here, because the library's mark for "no break" is not zero and
    // would count as true in BreakLine.
    for (char& mark : breaks) mark = mark == LINEBREAK_ALLOWBREAK || mark == LINEBREAK_MUSTBREAK;
}

float TextLayout::Baseline(size_t line) const {
    // This puts the ink's middle at the middle of the row. With size 20 and line spacing 1.35, a
    // row is 27 high, so the first baseline is at 13.5 + 7 = 20.5.
    return (static_cast<float>(line) + 0.5f) * LineHeight() + kInkCentre * format.size;
}

float TextLayout::SpriteSize() const {
    return format.size * kSpriteScale;
}

float TextLayout::WidthOf(size_t begin, size_t end) const {
    float width = 0;
    for (size_t i = begin; i < end; ++i) width += places[i].advance;
    // Each advance includes letter spacing, but the space after the last character is not part of
    // the visible width.
    return std::max(0.0f, width - format.letterSpacing);
}

TextLayout::Line TextLayout::NextLine(size_t begin, float maxWidth) const {
    // BreakLine puts at least one item on a line, however narrow the box is. The limit below
    // therefore does not go under the first item's advance: a sprite of 24 keeps its width in a
    // box of 10.
    Line line = BreakLine(begin, maxWidth);
    // Limit the width: trailing blanks may overhang the margin, but must not shift right-aligned or centred text.
    if (line.end > begin) line.width = std::min(line.width, std::max(maxWidth, places[begin].advance));
    return line;
}

TextLayout::Line TextLayout::BreakLine(size_t begin, float maxWidth) const {
    const std::vector<TextItem>& items = text.items;
    float width = -format.letterSpacing;
    size_t lastBreak = begin;
    for (size_t i = begin; i < items.size(); ++i) {
        if (IsNewline(items[i])) return {begin, i + 1, WidthOf(begin, i)};
        width += places[i].advance;
        // Blanks do not cause a wrap, so they hang over the margin. The test for i > begin ensures
        // progress, without which the loops in Measure and Arrange would not end. With advances of
        // 10 and a limit of 35, "ab cd" breaks before "c", and its first line has the width 20.
        if (width > maxWidth + kWrapTolerance && i > begin && !IsBlank(items[i])) {
            // A word that is longer than the line is split anywhere.
            const size_t end = lastBreak > begin ? lastBreak : i;
            size_t inked = end;
            while (inked > begin && IsBlank(items[inked - 1])) --inked;
            return {begin, end, WidthOf(begin, inked)};
        }
        if (breaks[i]) lastBreak = i + 1;
    }
    // If `begin` is already at the end, this is an empty line. Ellipsize depends on that when the
    // text has fewer lines than allowed.
    return {begin, items.size(), WidthOf(begin, items.size())};
}

glm::vec2 TextLayout::Measure(float maxWidth) const {
    glm::vec2 measured{0};
    for (size_t begin = 0; begin < places.size();) {
        const Line line = NextLine(begin, maxWidth);
        measured = {std::max(measured.x, line.width), measured.y + LineHeight()};
        begin = line.end;
    }
    return measured;
}

void TextLayout::Arrange(float maxWidth, float boxWidth, float alignment) {
    lines.clear();
    emptyLineX = boxWidth * alignment;
    for (size_t begin = 0; begin < places.size(); begin = lines.back().end) {
        const Line& line = lines.emplace_back(NextLine(begin, maxWidth));
        // For a line wider than the box this is negative: a centred line of 120 in a box of 100
        // starts at -10 and protrudes equally on both sides.
        float pen = (boxWidth - line.width) * alignment;
        for (size_t i = line.begin; i < line.end; ++i) {
            places[i].x = pen;
            pen += places[i].advance;
        }
    }
    size = Measure(maxWidth);
}

void TextLayout::Ellipsize(const Font& font, float maxWidth, size_t maxLines) {
    Line last;
    for (size_t count = 0; count < std::max<size_t>(maxLines, 1); ++count) last = NextLine(last.end, maxWidth);
    if (last.end == places.size()) return;

    const float advance = CharacterAdvance(font, kEllipsis, format);
    // The last allowed line is filled again item by item, without regard to word breaks, with the
    // ellipsis counted from the start. With advances of 10 and a limit of 50, four items remain
    // before it.
    size_t end = last.begin;
    for (float width = advance; end < places.size() && !IsNewline(text.items[end]); ++end) {
        width += places[end].advance;
        if (width > maxWidth) break;
    }
    if (end == places.size()) return;

    // The first item that does not fit, or the newline, turns into the ellipsis. Its other fields
    // stay, so an ellipsis that replaces part of a link still belongs to the link.
    text.items.resize(end + 1);
    text.items.back().kind = TextItem::Kind::Character;
    text.items.back().character = kEllipsis;
    places.resize(end + 1);
    places.back().advance = advance;
    breaks.resize(end + 1);
}

const std::string* TextLayout::LinkAt(glm::vec2 point) const {
    const float row = std::floor(point.y / LineHeight());
    // The negated test also rejects NaN, which must not be converted to an index.
    if (!(row >= 0 && row < static_cast<float>(lines.size()))) return nullptr;
    const Line& line = lines[static_cast<size_t>(row)];
    for (size_t i = line.begin; i < line.end; ++i) {
        const int link = text.items[i].link;
        if (link >= 0 && point.x >= places[i].x && point.x < places[i].x + places[i].advance)
            return &text.links[link].id;
    }
    return nullptr;
}

size_t TextLayout::GapAt(glm::vec2 point) const {
    if (lines.empty()) return 0;
    const float row = std::floor(point.y / LineHeight());
    const auto count = static_cast<float>(lines.size());
    // `lines` has no entry for the empty row after a final newline, so a point down there is
    // handled separately.
    if (row >= count && IsNewline(text.items.back())) return places.size();

    const Line& line = lines[row > 0 ? static_cast<size_t>(std::min(row, count - 1)) : 0];
    for (size_t i = line.begin; i < line.end; ++i) {
        // A point in the left half of an item gives the gap before it. Stopping at the newline
        // keeps a point to the right of the text on its own line.
        if (IsNewline(text.items[i]) || point.x < places[i].x + places[i].advance / 2) return i;
    }
    // The gap after a wrapped line is displayed at the start of the next line.
    return line.end == places.size() ? line.end : line.end - 1;
}

glm::vec2 TextLayout::GapPosition(size_t gap) const {
    for (size_t row = 0; row < lines.size(); ++row) {
        // The end of a wrapped line is the beginning of the next one, so that gap is found in the
        // lower row.
        if (gap < lines[row].end) return {places[gap].x, static_cast<float>(row) * LineHeight()};
    }
    const float bottom = static_cast<float>(lines.size()) * LineHeight();
    if (lines.empty() || IsNewline(text.items.back())) return {emptyLineX, bottom};
    return {places.back().x + places.back().advance, bottom - LineHeight()};
}

}  // namespace engine
