#include "gameCore/ui/tips/GameFloatingTips.h"

#include "engine/scene/Declare.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameCore/ui/GameUI.h"

namespace tyrsk {

COMPONENT(GameFloatingTips, TipStream) {
    FIELD(offsetBesideChat, offsetAboveCatalogue);
}

void GameFloatingTips::OnUpdate() {
    const Ref<GameUI> ui = GameUI::Instance();
    Box::Of(GetNode())->SetAnchoredPosition(ui->IsViewOpened("ChatView")  ? offsetBesideChat
                                            : ui->uiModeBuild->IsActive() ? offsetAboveCatalogue
                                                                          : usualOffset);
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
