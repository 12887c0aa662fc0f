/*
 * Shows one attribute of a role as a state image, a row of labels or a single label with a bar,
 * and explains it in a tooltip while it is pressed. InitComponent stores the role and formats the
 * name and value; UpdateShow displays those stored texts, so it has to come second. The base class
 * adds a timer that calls UpdateShow repeatedly without formatting the texts again.
 */
#include "gameCore/character/attributes/ActorAttrLabel.h"

#include <algorithm>
#include <ranges>

#include "Zevrin.CoreModule/Strings.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Tasks.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "gameBase/CTools.h"
#include "gameBase/UIKit/StateImage.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/tables/HeroQualification.h"
#include "gameConfigs/tables/RoleTalent.h"
#include "gameCore/character/attributes/ActorAttrNames.h"
#include "gameCore/character/attributes/AttrTexts.h"
#include "gameProtocal/tyrsk/RoleRecords.h"

namespace tyrsk {

COMPONENT(ActorDataAttrEntry, FloatInfo) {
    FIELD(attrType, updateCount, updateFrequency);
    OPTIONAL(uiAttrName, uiAttrValues, stateImg, icon);
}

void ActorDataAttrEntry::SetRefreshCount(int32_t count) {
    // During a running wait the new count takes effect only when that wait ends. Otherwise the
    // first update happens at once.
    updateCount = count;
    RefreshAndWait();
}

void ActorDataAttrEntry::Refresh() {
    InitComponent(nullptr);
    UpdateShow();
}

void ActorDataAttrEntry::RefreshAndWait() {
    // The `waiting` flag keeps a single timer running, even if the widget is enabled again during
    // a wait.
    if (updateCount == 0 || waiting) return;
    // A negative count is never lowered and so never reaches 0. A count of 3 updates at once and
    // after the next two waits; the third wait ends with 0 and stops.
    if (updateCount > 0) --updateCount;
    UpdateShow();
    waiting = true;
    After(updateFrequency, [this] {
        waiting = false;
        RefreshAndWait();
    });
}

COMPONENT(ActorAttrLabel, ActorDataAttrEntry) {}

void ActorAttrLabel::ShowAll(const Node* page, const std::shared_ptr<BaseRoleSync>& role) {
    // Inactive labels are included, so that hidden parts of the page already show this role when
    // they appear.
    for (ActorAttrLabel* label : page->AllInChildren<ActorAttrLabel>(Inactive::Include)) {
        label->InitComponent(role);
        label->UpdateShow();
    }
}

void ActorAttrLabel::InitComponent(const std::shared_ptr<BaseRoleSync>& role) {
    if (!role) return;
    roleInfo = role;
    attrName = GetFormatName();
    attrValue = GetFormatValue();
}

std::string ActorAttrLabel::GetFormatName() const {
    return AttrName(attrType);
}

std::string ActorAttrLabel::GetFormatValue() const {
    return roleInfo ? AttrValueText(*roleInfo, attrType) : "";
}

void ActorAttrLabel::UpdateShow() {
    if (!roleInfo) return;
    if (uiAttrName) uiAttrName->SetText(attrName);
    // A state image takes precedence over the value labels, which are then left untouched. Several
    // labels share the value's parts, and only a single label can have a bar.
    if (stateImg) return ShowState();
    if (uiAttrValues.size() > 1) return ShowParts();
    if (uiAttrValues.empty()) return;
    uiAttrValues[0]->SetText(attrValue);
    ShowBar();
}

void ActorAttrLabel::ShowState() {
    if (attrType == ActorAttrType::BindState) {
        stateImg->SetState(roleInfo->dwSpecialState & Constants::ES_Bind ? 1 : 0);
    } else if (attrType == ActorAttrType::HeroQuality) {
        const auto* kind = config::HeroQualification::Find(roleInfo->dwTypeId);
        stateImg->SetState(kind ? kind->quality : 0);
    }
}

void ActorAttrLabel::ShowParts() {
    // The parts are views into attrValue, so that string must not change while they are in use. An
    // empty value has no parts, which hides all the labels.
    std::vector<std::string_view> parts;
    for (const auto part : attrValue | std::views::split('&')) parts.emplace_back(part.begin(), part.end());
    const bool isTalent = attrType == ActorAttrType::Talent;
    const std::vector<HeldTalent> talents = TalentsOf(*roleInfo);
    for (size_t i = 0; i < uiAttrValues.size(); ++i) {
        // A talent's label sits in a parent node that also carries the quality image, so the
        // parent is shown or hidden as a whole.
        Node* shown = isTalent ? uiAttrValues[i]->GetNode()->Parent() : uiAttrValues[i]->GetNode();
        // With three labels and the value "a&b", the third label is hidden. Parts beyond the last
        // label are not shown.
        shown->SetActive(i < parts.size());
        if (i < parts.size()) uiAttrValues[i]->SetText(parts[i]);
        if (auto* quality = isTalent ? shown->Get<StateImage>() : nullptr) {
            // Part i and talent i are taken to belong together. A place without a talent goes back
            // to state 1.
            quality->SetState(i < talents.size() ? talents[i].tmpl->quality : 1);
        }
    }
}

void ActorAttrLabel::ShowBar() {
    const auto value = TryParseInt(attrValue);
    const int32_t maximum = AttrBarMaximum(*roleInfo, attrType);
    // A text that is not a whole number gets no bar, and a maximum of 0 must not reach the
    // division below.
    if (!value || *value < 0 || maximum <= 0) return;
    auto* bar = CTools::TryGetChildComponent<Image>(uiAttrValues[0]->GetNode()->Parent(), "stateimage");
    if (!bar) return;
    const float ratio = float(*value) / float(maximum);
    bar->SetFillAmount(ratio);
    const std::vector<float>& thresholds = GAMECFG::Instance().AbilityRate;
    // Finds the first threshold above the ratio, so the thresholds must ascend. With 0, 0.3 and
    // 0.6, a ratio of 0.5 stops at index 2 and gives state 1, and 0.8 passes them all and gives
    // state 2. A ratio below the first threshold would give -1, which is raised to 0.
    const auto reached = std::ranges::find_if(thresholds, [&](float t) { return ratio < t; }) - thresholds.begin();
    if (auto* level = bar->GetNode()->Get<StateImage>()) level->SetState(std::max(0, int(reached) - 1));
}

void ActorAttrLabel::OnPointerDown(const PointerEvent& event) {
    const auto pressed = std::ranges::find_if(
        uiAttrValues, [&](const Ref<Label>& value) { return value->GetBox()->ContainsScreenPoint(event.position); });
    // -1 stands for a press on the widget outside its value labels.
    const int index = pressed == uiAttrValues.end() ? -1 : int(pressed - uiAttrValues.begin());
    const AttrDescription description = roleInfo ? DescribeAttr(*roleInfo, attrType, index) : AttrDescription();
    if (description.title.empty() && description.text.empty()) return;
    ShowTooltip(description.title, description.text, event.position);
}

void ActorAttrLabel::OnPointerUp(const PointerEvent&) {
    HideTooltip();
}

}  // namespace tyrsk
