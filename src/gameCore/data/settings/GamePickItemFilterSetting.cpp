/*
 * Keeps one byte for each item template in memory and stores them as text in the preferences.
 * Setting a value changes only the map and notes the id in `unsaved`. Saving lays just these ids
 * over the text stored at that moment, so other ids keep what the preferences hold, even if it
 * differs from this map.
 */
#include "gameCore/data/settings/GamePickItemFilterSetting.h"

#include <ranges>
#include <utility>

#include "Zevrin.CoreModule/Format.h"
#include "engine/system/Preferences.h"
#include "gameBase/tools/LeadingInts.h"

namespace tyrsk {
namespace {

using Values = std::map<int32_t, uint8_t>;

// The stored form is "id-value#id-value…".
Values Parse(const std::string& stored) {
    Values values;
    for (const auto entry : std::views::split(stored, '#')) {
        const auto numbers = ParseLeadingInts<2>({entry.begin(), entry.end()}, '-');
        if (!numbers) continue;
        const auto [id, value] = *numbers;
        // Skips values outside 0 to 255. If an id occurs twice, the first entry wins: "5-1#5-2"
        // gives 1 for item 5.
        if (std::in_range<uint8_t>(value)) values.try_emplace(id, value);
    }
    return values;
}

std::string ToText(const Values& values) {
    std::string text;
    for (const auto& [id, value] : values) {
        // An id without an entry reads as 0 anyway, so leaving zeros out loses nothing and removes
        // items that were reset to 0.
        if (value != 0) AppendFormat(text, text.empty() ? "{0}-{1}" : "#{0}-{1}", id, int{value});
    }
    return text;
}

}  // namespace

void GamePickItemFilterSetting::LoadFilterSetting() {
    filterSetting = Parse(Preferences::GetString(SaveKey));
    unsaved.clear();
}

void GamePickItemFilterSetting::SaveFilterSetting() {
    if (unsaved.empty()) return;
    Values changes;
    for (const int32_t id : std::exchange(unsaved, {})) changes[id] = filterSetting[id];
    Preferences::Change(SaveKey, [changes](const std::string& stored) {
        Values values = changes;
        values.merge(Parse(stored));  // keeps the changed values
        return ToText(values);
    });
}

uint8_t GamePickItemFilterSetting::GetItemFilterValue(int32_t itemTmplId) const {
    const auto found = filterSetting.find(itemTmplId);
    return found == filterSetting.end() ? 0 : found->second;
}

void GamePickItemFilterSetting::SetItemFilterValue(int32_t itemTmplId, uint8_t value) {
    const auto [entry, added] = filterSetting.try_emplace(itemTmplId, value);
    if (added || std::exchange(entry->second, value) != value) unsaved.insert(itemTmplId);
}

}  // namespace tyrsk
