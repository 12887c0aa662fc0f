#include "gameCore/character/disciples/ForceAttrLabel.h"

#include <array>
#include <ranges>

#include "engine/scene/Declare.h"
#include "engine/scene/Tasks.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/Countdown.h"
#include "gameConfigs/tables/Attribute.h"
#include "gameCore/data/regions/ForceRegion.h"
#include "gameCore/data/regions/PetRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameProtocal/tyrsk/dulm/HomeRecords.h"
#include "gameProtocal/tyrsk/pet/Pet.h"

namespace tyrsk {
namespace {

/// The names of the enumerators, from ForceAttrType::Time on.
constexpr std::array<std::string_view, 9> kForceAttrNames{"Time",
                                                          "ActorCount_All",
                                                          "ActorCount_FanRen",
                                                          "ActorCount_LianQi",
                                                          "ActorCount_ZhuJi",
                                                          "ActorCount_JinDan",
                                                          "ActorCount_YuanYing",
                                                          "ActorCount_HuaShen",
                                                          "ActorCount_LianXu"};

}  // namespace

/// Reads the type from a layout, where it is an enumerator's name or a number.
void ParseValue(std::string_view text, ForceAttrType& type) {
    const auto named = std::ranges::find(kForceAttrNames, text);
    int32_t code = int32_t(ForceAttrType::Time) + int32_t(named - kForceAttrNames.begin());
    if (named == kForceAttrNames.end()) engine::ParseValue(text, code);
    type = ForceAttrType{code};
}

COMPONENT(ForceDataAttrEntry, FloatInfo) {
    FIELD(attrType, updateCount, updateFrequency);
    OPTIONAL(uiAttrName, uiAttrValues, icon);
}

void ForceDataAttrEntry::Refresh() {
    InitComponent(-1);
    UpdateShow();
}

void ForceDataAttrEntry::RefreshAndWait() {
    if (updateCount == 0 || waiting) return;
    if (updateCount > 0) --updateCount;
    Refresh();
    waiting = true;
    After(updateFrequency, [this] {
        waiting = false;
        RefreshAndWait();
    });
}

COMPONENT(ForceAttrLabel, ForceDataAttrEntry) {}

void ForceAttrLabel::InitComponent(int32_t) {
    attrName = GetFormatName();
    attrValue = GetFormatValue();
}

std::string ForceAttrLabel::GetFormatName() const {
    const auto code = int32_t(attrType);
    if (const auto* row = config::Attribute::Find(code)) return row->stateName_zh_s;
    const auto index = size_t(code - int32_t(ForceAttrType::Time));
    return "未知" + (index < kForceAttrNames.size() ? std::string(kForceAttrNames[index]) : std::to_string(code));
}

std::string ForceAttrLabel::GetFormatValue() const {
    using enum ForceAttrType;
    if (attrType == Time) return GetTime();
    if (attrType < ActorCount_All || attrType > ActorCount_LianXu) return "";
    return GetActorCount(RankType{int32_t(attrType) - int32_t(ActorCount_FanRen)});
}

std::string ForceAttrLabel::GetTime() const {
    return Countdown::GetExistTime(Cache<ForceRegion>().playerForceData()->time);
}

std::string ForceAttrLabel::GetActorCount(RankType rank) const {
    if (getActorCountCallback) return std::to_string(getActorCountCallback(rank));
    const auto player = Cache<RoleRegion>().PlayerBaseRoleData();
    int32_t count = player && player->nWorkState == 0 && ActorRankUtil::IsOfRank(player->nLevel, rank);
    if (const auto* pets = Cache<PetRegion>().PlayerPetList()) {
        for (const auto& pet : *pets) count += ActorRankUtil::IsOfRank(pet->baseRole.nLevel, rank);
    }
    return std::to_string(count);
}

void ForceAttrLabel::UpdateShow() {
    if (uiAttrName) uiAttrName->SetText(attrName);
    if (uiAttrValues.size() == 1) return uiAttrValues[0]->SetText(attrValue);
    auto parts = attrValue | std::views::split('&');
    auto part = parts.begin();
    for (const Ref<Label>& value : uiAttrValues) {
        value->SetActive(part != parts.end());
        if (part == parts.end()) continue;
        value->SetText(std::string_view((*part).begin(), (*part).end()));
        ++part;
    }
}

}  // namespace tyrsk
