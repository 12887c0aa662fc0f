#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/Countdown.h"
#include "gameCore/character/attributes/ActorAttrLabel.h"
#include "gameCore/character/breakthrough/BreakThroughUtil.h"
#include "gameCore/data/DataCache.h"
#include "gameCore/ui/GameView.h"
#include "gameCore/ui/HeadIcon.h"

namespace tyrsk {

/// The role that has just broken through. Opens with the seconds that it took, or 0.
class BreakThrougSuccessView : public GameView {
    DECLARED(BreakThrougSuccessView);

    bool OnBeforeOpen(const Any& param) override {
        const auto* given = ParamAs<int32_t>(param);
        const int32_t seconds = given ? *given : 0;
        costTimeRow->SetActive(seconds > 0);
        textCostTime->SetText(Format("{0}({1})秒", Countdown::SecondsToDay(seconds), seconds));
        return true;
    }

    void OnOpend() override {
        const auto role = Cache().GetRoleData(BreakThroughUtil::Instance().RoleID());
        headIcon->ShowRole(role.get());
        ActorAttrLabel::ShowAll(GetNode(), role);
    }

    Ref<HeadIcon> headIcon;
    Ref<Node> costTimeRow;
    Ref<Label> textCostTime;
};

COMPONENT(BreakThrougSuccessView, GameView) {
    FIELD(headIcon, costTimeRow, textCostTime);
}

}  // namespace tyrsk
