#include "gameCore/data/settings/GamePickItemFilterSetting.h"

#include <ranges>
#include <utility>

#include "Zevrin.CoreModule/Format.h"
#include "engine/system/Preferences.h"
#include "gameBase/tools/LeadingInts.h"

namespace tyrsk {

// The stored form is "id-value#id-value…".
void GamePickItemFilterSetting::LoadFilterSetting() {
    const std::string stored = Preferences::GetString(SaveKey);
    filterSetting.clear();
    for (const auto entry : std::views::split(stored, '#')) {
        const auto numbers = ParseLeadingInts<2>({entry.begin(), entry.end()}, '-');
        if (!numbers) continue;
        const auto [id, value] = *numbers;
        if (std::in_range<uint8_t>(value)) filterSetting.try_emplace(id, value);
    }
    currDataVersion = saveDataVersion = 0;
}

void GamePickItemFilterSetting::SaveFilterSetting() {
    if (currDataVersion == saveDataVersion) return;
    std::string stored;
    for (const auto& [id, value] : filterSetting) {
        if (value != 0) AppendFormat(stored, stored.empty() ? "{0}-{1}" : "#{0}-{1}", id, int{value});
    }
    Preferences::SetString(SaveKey, stored);
    currDataVersion = saveDataVersion = 0;
}

uint8_t GamePickItemFilterSetting::GetItemFilterValue(int32_t itemTmplId) const {
    const auto found = filterSetting.find(itemTmplId);
    return found == filterSetting.end() ? 0 : found->second;
}

void GamePickItemFilterSetting::SetItemFilterValue(int32_t itemTmplId, uint8_t value) {
    const auto [entry, added] = filterSetting.try_emplace(itemTmplId, value);
    if (added || std::exchange(entry->second, value) != value) ++currDataVersion;
}

}  // namespace tyrsk
