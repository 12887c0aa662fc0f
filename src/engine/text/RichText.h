#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// One item of a text: a character, an inline sprite or a gap.
struct TextItem {
    enum class Kind : uint8_t { Character, Sprite, Space };

    Kind kind = Kind::Character;
    bool underline = false;
    char32_t character = 0;
    int32_t sprite = 0;
    float space = 0;
    /// 0xRRGGBBAA from a colour tag; without one the item has the colour of its label.
    std::optional<uint32_t> color;
    /// Index into RichText::links, or -1.
    int link = -1;
    /// The bytes of the source text from which the item was read.
    uint32_t begin = 0;
    uint32_t end = 0;
};

/// A text with its tags parsed: <color=#rgb|#rgba|#rrggbb|#rrggbbaa|name>, <link=id> and <u>, each with an optional
/// closing tag, and <sprite=n> and <space=units>. Anything else in angle brackets is shown as it is written.
struct RichText {
    struct Link {
        std::string id;
        /// Where the link ends in the source. Includes the closing tag, if there is one.
        size_t end = 0;
    };

    std::vector<TextItem> items;
    std::vector<Link> links;

    /// Replaces the contents and reuses the memory. Without `tags`, tags are shown as they are written.
    void Parse(std::string_view source, bool tags = true);

    /// Returns the characters that the player sees, without tags, sprites and gaps.
    std::string Plain() const;
};

/// Returns a text whose tags have no effect when it is inserted into a rich text. For names, because other players
/// choose them.
std::string AsWritten(std::string text);

}  // namespace engine
