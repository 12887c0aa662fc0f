#include "gameCore/character/talents/TalentItem.h"

#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "gameBase/UIKit/StateImage.h"
#include "gameCore/ui/tips/PointerTips.h"

namespace tyrsk {

COMPONENT(TalentItem, ScrollItemsViewItem) {
    FIELD(toggle);
    OPTIONAL(talentTittle, talentNeedMerits, stateImg);
    HANDLER(OnSelectChanged);
}

void TalentItem::RefreshView() {
    const auto talent = Shown();
    if (talentTittle) talentTittle->SetText(talent ? talent->name : "");
    if (talentNeedMerits) talentNeedMerits->SetText(talent ? std::to_string(talent->costMerit) : "");
    if (stateImg) stateImg->SetState(talent ? talent->quality : 0);
    SetIsOnWithoutNotify(talent && IsChosen());
}

void TalentItem::SetIsOn(bool isOn) {
    toggle->SetOn(isOn);
}

void TalentItem::SetIsOnWithoutNotify(bool isOn) {
    toggle->SetOnSilently(isOn);
}

void TalentItem::OnSelectChanged(bool isOn) {
    if (!Shown() || !Choose(isOn)) SetIsOnWithoutNotify(false);
}

void TalentItem::OnPointerEnter(const PointerEvent& event) {
    const auto talent = Shown();
    showsDescription = talent.has_value();
    if (talent) ShowTooltip(talent->name, talent->describe, event.position);
}

void TalentItem::HideDescription() {
    if (std::exchange(showsDescription, false)) HideTooltip();
}

}  // namespace tyrsk
