#include "gameCore/world/entity/effects/EffectString.h"

#include <algorithm>

#include "Zevrin.CoreModule/Strings.h"

namespace tyrsk {
namespace {

constexpr size_t kShortestEffectString = 3;

int32_t ReadNumber(std::string_view text) {
    return zevrin::TryParseInt(text).value_or(0);
}

EffectEntry ReadEntry(std::string_view text) {
    const size_t mark = text.find('_');
    EffectEntry entry{.effectId = ReadNumber(text.substr(0, mark))};
    if (std::ranges::count(text, '_') == 1) entry.order = ReadNumber(text.substr(mark + 1));
    return entry;
}

}  // namespace

std::vector<EffectEntry> DecodingEffect(std::string_view effectStr, std::vector<EffectEntry> entries) {
    entries.clear();
    if (effectStr.size() < kShortestEffectString) return entries;

    for (size_t start = 0; start <= effectStr.size();) {
        const size_t end = std::min(effectStr.find('#', start), effectStr.size());
        const EffectEntry entry = ReadEntry(effectStr.substr(start, end - start));
        const auto earlier = std::ranges::find(entries, entry.effectId, &EffectEntry::effectId);
        if (earlier == entries.end()) {
            entries.push_back(entry);
        } else {
            *earlier = entry;
        }
        start = end + 1;
    }
    return entries;
}

}  // namespace tyrsk
