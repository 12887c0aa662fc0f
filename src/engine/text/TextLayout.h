#pragma once

#include <glm/vec2.hpp>

#include <cstddef>
#include <limits>
#include <string>
#include <string_view>
#include <vector>

#include "engine/text/RichText.h"

namespace engine {

class Font;

struct TextFormat {
    float size = 17;
    /// The distance between lines, as a multiple of the font size.
    float lineSpacing = 1.35f;
    /// Additional space between characters.
    float letterSpacing = 0;

    bool operator==(const TextFormat&) const = default;
};

/// A text divided into lines. Its coordinates have their origin at the top left of the block, with y down.
class TextLayout {
public:
    static constexpr float kUnbounded = std::numeric_limits<float>::infinity();

    struct Place {
        float x = 0;
        float advance = 0;
    };

    /// The items [begin, end). They include trailing blanks and the line break. `width` is without the line break and,
    /// in a wrapped line, without the trailing blanks.
    struct Line {
        size_t begin = 0;
        size_t end = 0;
        float width = 0;
    };

    void SetText(const Font& font, std::string_view source, bool tags, const TextFormat& format);

    /// Returns the size of the text when it is wrapped at `maxWidth`, without changing the arrangement. The size of an
    /// empty text is zero. A line break at the end adds no line.
    glm::vec2 Measure(float maxWidth = kUnbounded) const;

    /// Wraps at `maxWidth`, and aligns each line within `boxWidth`. `alignment` is 0 for left and 1 for right.
    void Arrange(float maxWidth, float boxWidth, float alignment);

    /// Shortens a text that needs more than `maxLines` lines of `maxWidth`, and ends it with an ellipsis. Calling
    /// SetText again undoes this.
    void Ellipsize(const Font& font, float maxWidth, size_t maxLines);

    const RichText& Text() const { return text; }
    const TextFormat& Format() const { return format; }
    float LineHeight() const { return format.size * format.lineSpacing; }
    float Baseline(size_t line) const;
    /// The height and the advance of an inline sprite.
    float SpriteSize() const;

    // These use the result of the last Arrange.
    const std::vector<Line>& Lines() const { return lines; }
    const std::vector<Place>& Places() const { return places; }
    glm::vec2 Size() const { return size; }
    /// Returns the id of the link under the point, or null.
    const std::string* LinkAt(glm::vec2 point) const;
    /// Returns the gap between items that is nearest to the point. Gap 0 is before the first item.
    size_t GapAt(glm::vec2 point) const;
    /// Returns the top of a caret in that gap.
    glm::vec2 GapPosition(size_t gap) const;

private:
    Line NextLine(size_t begin, float maxWidth) const;
    Line BreakLine(size_t begin, float maxWidth) const;
    float WidthOf(size_t begin, size_t end) const;
    void FindBreaks();

    RichText text;
    TextFormat format;
    std::vector<Place> places;
    /// For each item, whether a line may end after it.
    std::vector<char> breaks;
    std::vector<Line> lines;
    glm::vec2 size{0};
    float emptyLineX = 0;
};

}  // namespace engine
