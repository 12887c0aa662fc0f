/*
 * Shows an attribute's name and value in labels, here the date of the clan's clock. OnEnable lets
 * InitComponent store both strings, and then Refresh writes them to the labels through UpdateShow.
 * A later UpdateShow, called directly or after the delay in OnUpdate, therefore repeats the stored
 * strings and does not read the clock again.
 */
#include "gameCore/world/scene/mapviews/WorldAttrLabel.h"

#include <sstream>

#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Time.h"
#include "engine/ui/Label.h"
#include "gameConfigs/tables/Attribute.h"
#include "gameCore/data/regions/ForceRegion.h"
#include "gameProtocal/tyrsk/dulm/HomeRecords.h"

namespace tyrsk {

ENUM_NAMES(WorldAttrType, None, WorldTime, SelfTime)

COMPONENT(WorldDataAttrEntry, FloatInfo) {
    FIELD(attrType, uiAttrValues);
    OPTIONAL(uiAttrName);
}

COMPONENT(WorldAttrLabel, WorldDataAttrEntry) {}

void WorldDataAttrEntry::OnUpdate() {
    if (!refreshPending) return;
    // Time counts only while a refresh is pending. The excess is kept, so a refresh at 0.52 leaves
    // 0.02 for the next delay.
    if (curTime < kUpdateFrequency) {
        curTime += Time::Delta();
        return;
    }
    refreshPending = false;
    curTime -= kUpdateFrequency;
    UpdateShow();
}

void WorldAttrLabel::OnEnable() {
    InitComponent(attrType);
    Refresh();
}

void WorldAttrLabel::InitComponent(WorldAttrType) {
    attrName = GetFormatName();
    attrValue = GetFormatValue();
}

std::string WorldAttrLabel::GetFormatName() const {
    if (const auto* attribute = config::Attribute::Find(static_cast<int32_t>(attrType)))
        return attribute->stateName_zh_s;
    if (attrType == WorldAttrType::None) return "未知None";
    return attrType == WorldAttrType::WorldTime ? "未知WorldTime" : "未知SelfTime";
}

std::string WorldAttrLabel::GetFormatValue() const {
    return attrType == WorldAttrType::None ? "" : GetWorldTime(Cache<ForceRegion>().playerForceData()->time);
}

std::string WorldAttrLabel::GetWorldTime(int64_t days) {
    constexpr int64_t kYear = 360, kMonth = 30, kPart = 10;
    constexpr const char* kParts[] = {"上旬", "中旬", "下旬"};
    // A negative count would give a negative index into kParts.
    days = std::max<int64_t>(days, 0);
    // Day 0 is in year 1, month 1, first part. Day 400 leaves 40 days after one year, so it is in
    // year 2, month 2. 400 % 30 = 10 selects the second part.
    return Format("第{0}年 {1}月 {2}", days / kYear + 1, days % kYear / kMonth + 1, kParts[days % kMonth / kPart]);
}

void WorldAttrLabel::UpdateShow() {
    if (uiAttrName) uiAttrName->SetText(attrName);
    if (uiAttrValues.size() == 1) return uiAttrValues.front()->SetText(attrValue);
    std::istringstream parts(attrValue);
    for (const Ref<Label>& label : uiAttrValues) {
        std::string part;
        // A label is hidden when no part is left for it. With "a&b" and three labels, the third is
        // hidden, and an empty value hides them all.
        label->SetActive(static_cast<bool>(std::getline(parts, part, '&')));
        label->SetText(part);
    }
}

}  // namespace tyrsk
