#include "gameCore/ui/tips/GameFloatingTips.h"

#include "engine/scene/Declare.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameCore/ui/GameUI.h"

namespace tyrsk {

COMPONENT(GameFloatingTips, TipStream) {
    FIELD(offsetBesideChat);
}

void GameFloatingTips::OnUpdate() {
    const bool chatting = GameUI::Instance()->IsViewOpened("ChatView");
    Box::Of(GetNode())->SetAnchoredPosition(chatting ? offsetBesideChat : usualOffset);
}

COMPONENT(GameFloatingTip, StreamedTip) {
    FIELD(showDuration);
    OPTIONAL(mIcon);
}

void GameFloatingTip::Start(const ShowData& data) {
    StreamedTip::Start(data);
    if (mIcon) {
        mIcon->SetActive(data.iconId != 0);
        if (data.iconId != 0) mIcon->SetIconId(data.iconId);
    }
    showTime = 0;
}

bool GameFloatingTip::Step(float dt) {
    FloatTo(showDuration > 0 ? showTime / showDuration : 0);
    if (showTime >= showDuration) return false;
    showTime += dt;
    return true;
}

}  // namespace tyrsk
