#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// One visible thing in a text: a character, an inline sprite or a gap.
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
    /// The bytes of the source that the item stands for.
    uint32_t begin = 0;
    uint32_t end = 0;
};

/// A text with its tags resolved: <color=#rgb|#rgba|#rrggbb|#rrggbbaa|name>, <link=id>, <u>, each with a closing tag
/// that may be left out, and <sprite=n>, <space=units>. Anything else between angle brackets shows as it is written.
struct RichText {
    struct Link {
        std::string id;
        /// Where the link ends in the source: after its closing tag, if it has one.
        size_t end = 0;
    };

    std::vector<TextItem> items;
    std::vector<Link> links;

    /// Replaces the contents and keeps the memory. With `tags` off every character shows.
    void Parse(std::string_view source, bool tags = true);

    /// What a reader sees: the characters, without tags, sprites and gaps.
    std::string Plain() const;
};

/// Text that shows as it is written within a rich one: for names, which are chosen by strangers.
std::string AsWritten(std::string text);

}  // namespace engine
