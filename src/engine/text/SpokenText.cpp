#include "engine/text/SpokenText.h"

#include <utf8proc.h>

#include <algorithm>
#include <cstdint>

#include "engine/assets/Assets.h"
#include "engine/text/GlyphCache.h"
#include "engine/text/RichText.h"
#include "engine/text/TextBlock.h"

namespace engine {
namespace {

enum class Look : uint8_t { Nothing, Blank, Ink };

Look LookOf(const TextItem& item) {
    if (item.kind == TextItem::Kind::Sprite) {
        // A sprite that does not exist leaves a gap.
        const bool exists = Assets::Find<Sprite>(TextStyle().sprites + ":" + std::to_string(item.sprite)) != nullptr;
        return exists ? Look::Ink : Look::Blank;
    }
    const char32_t character = item.character;
    const utf8proc_category_t category = utf8proc_category(static_cast<utf8proc_int32_t>(character));
    const bool isBlank = category == UTF8PROC_CATEGORY_ZS || character == U'\t';
    if (isBlank || item.kind == TextItem::Kind::Space) return Look::Blank;

    // The font leaves out accents and skin colours that it lacks.
    const Font& font = GlyphCache::Instance().GetFont();
    const bool isLeftOut = !font.Has(character) && font.Advance(character) == 0;
    return character < U' ' || category == UTF8PROC_CATEGORY_CF || isLeftOut ? Look::Nothing : Look::Ink;
}

}  // namespace

std::string AsSpoken(std::string text, std::initializer_list<std::string_view> allowedTags) {
    std::ranges::replace(text, '\n', ' ');
    for (size_t at = 0; (at = text.find('<', at)) != std::string::npos; ++at) {
        const std::string_view rest = std::string_view(text).substr(at);
        const auto isNext = [rest](std::string_view tag) { return rest.starts_with(tag); };
        if (std::ranges::none_of(allowedTags, isNext)) text.replace(at, 1, AsWritten("<"));
    }

    RichText parsed;
    parsed.Parse(text);
    std::string spoken;
    size_t copied = 0;
    bool afterBlank = false;
    for (const TextItem& item : parsed.items) {
        const Look look = LookOf(item);
        const bool isBracket = item.character == U'<';
        if (look != Look::Ink || isBracket) {
            spoken.append(text, copied, item.begin - copied);
            copied = item.end;
        }
        if (isBracket) spoken += AsWritten("<");  // The text behind it may become a tag when characters are removed.
        if (look == Look::Blank && !afterBlank) spoken += ' ';
        if (look != Look::Nothing) afterBlank = look == Look::Blank;
    }
    return spoken.append(text, copied);
}

}  // namespace engine
