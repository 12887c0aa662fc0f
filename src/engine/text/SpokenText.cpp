#include "engine/text/SpokenText.h"

#include <utf8proc.h>

#include <algorithm>
#include <cstdint>

#include "engine/assets/Assets.h"
#include "engine/text/RichText.h"
#include "engine/text/TextBlock.h"

namespace engine {
namespace {

enum class Width : uint8_t { None, Blank, Inked };

Width WidthOf(const TextItem& item) {
    if (item.kind == TextItem::Kind::Sprite) {
        // A sprite that does not exist leaves a gap.
        const bool exists = Assets::Find<Sprite>(TextStyle().sprites + ":" + std::to_string(item.sprite)) != nullptr;
        return exists ? Width::Inked : Width::Blank;
    }
    if (item.kind == TextItem::Kind::Space || item.character == U'\t') return Width::Blank;
    switch (utf8proc_category(static_cast<utf8proc_int32_t>(item.character))) {
        case UTF8PROC_CATEGORY_ZS: return Width::Blank;
        case UTF8PROC_CATEGORY_MN:
        case UTF8PROC_CATEGORY_ME:
        case UTF8PROC_CATEGORY_CF:
        case UTF8PROC_CATEGORY_CC: return Width::None;
        default: return Width::Inked;
    }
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
    std::string joined;
    size_t copied = 0;
    bool afterBlank = false;
    for (const TextItem& item : parsed.items) {
        const Width width = WidthOf(item);
        if (width == Width::Blank && afterBlank) {
            joined.append(text, copied, item.begin - copied);
            copied = item.end;
        }
        if (width != Width::None) afterBlank = width == Width::Blank;
    }
    return joined.append(text, copied);
}

}  // namespace engine
