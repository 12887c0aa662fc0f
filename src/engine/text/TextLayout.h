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
    /// Distance between lines, as a multiple of the size.
    float lineSpacing = 1.35f;
    /// Units added between characters.
    float letterSpacing = 0;

    bool operator==(const TextFormat&) const = default;
};

/// A text broken into lines. Its space has the origin at the top left of the block, with y running down.
class TextLayout {
public:
    static constexpr float kUnbounded = std::numeric_limits<float>::infinity();

    struct Place {
        float x = 0;
        float advance = 0;
    };

    /// Items [begin, end). A line keeps its trailing blanks and line break; `width` leaves the break out, and the
    /// blanks too where the line was wrapped.
    struct Line {
        size_t begin = 0;
        size_t end = 0;
        float width = 0;
    };

    void SetText(const Font& font, std::string_view source, bool tags, const TextFormat& format);

    /// The size that the text would have when wrapped at `maxWidth`; the arrangement is not disturbed. An empty text
    /// measures zero, and a final line break adds no line.
    glm::vec2 Measure(float maxWidth = kUnbounded) const;

    /// Wraps at `maxWidth` and puts each line at `alignment` (0 left, 1 right) within `boxWidth`.
    void Arrange(float maxWidth, float boxWidth, float alignment);

    /// Cuts the text so that it fits in so many lines of `maxWidth`, ending it with an ellipsis. SetText undoes it.
    void Ellipsize(const Font& font, float maxWidth, size_t maxLines);

    const RichText& Text() const { return text; }
    const TextFormat& Format() const { return format; }
    float LineHeight() const { return format.size * format.lineSpacing; }
    float Baseline(size_t line) const;
    /// The height of an inline sprite, which is also its advance.
    float SpriteSize() const;

    // These read the last arrangement.
    const std::vector<Line>& Lines() const { return lines; }
    const std::vector<Place>& Places() const { return places; }
    glm::vec2 Size() const { return size; }
    /// The id of the link under the point, or null.
    const std::string* LinkAt(glm::vec2 point) const;
    /// The gap between items that is nearest to the point: 0 is before the first item.
    size_t GapAt(glm::vec2 point) const;
    /// The top of a caret that stands in that gap.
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
