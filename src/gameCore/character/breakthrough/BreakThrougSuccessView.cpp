/*
 * Fills the window that follows a breakthrough with the role's icon, its attribute labels and the
 * time spent. OnBeforeOpen fixes the role id for this opening, and Redraw fetches the role's data
 * anew each time, so an update that arrives later for the same id replaces what was drawn first.
 */
#include "gameCore/character/breakthrough/BreakThrougSuccessView.h"

#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/Countdown.h"
#include "gameCore/character/attributes/ActorAttrLabel.h"
#include "gameCore/character/breakthrough/BreakThroughUtil.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/HeadIcon.h"

namespace tyrsk {

COMPONENT(BreakThrougSuccessView, GameView) {
    FIELD(headIcon, costTimeRow, textCostTime);
}

void BreakThrougSuccessView::Show(int32_t seconds) {
    GameUI::Open("BreakThrougSuccessView", seconds);
}

void BreakThrougSuccessView::OnCreate() {
    ListenOnlyWhileShown();
    Cache<RoleRegion>().AddRoleDataListener(this);
}

bool BreakThrougSuccessView::OnBeforeOpen(const Any& param) {
    roleId = BreakThroughUtil::Instance().RoleID();
    const auto* given = ParamAs<int32_t>(param);
    // A missing parameter or one of another type counts as 0, which hides the time row.
    const int32_t seconds = given ? *given : 0;
    costTimeRow->SetActive(seconds > 0);
    textCostTime->SetText(Format("{0}({1})秒", Countdown::SecondsToDay(seconds), seconds));
    return true;
}

void BreakThrougSuccessView::OnRoleDataUpdate(int32_t dwId) {
    if (dwId == roleId) RedrawSoon();
}

void BreakThrougSuccessView::Redraw() {
    const auto role = Cache<RoleRegion>().GetRoleData(roleId);
    headIcon->ShowRole(role.get());
    ActorAttrLabel::ShowAll(GetNode(), role);
}

}  // namespace tyrsk
