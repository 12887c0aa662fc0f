#include "gameCore/ui/tips/GameScrollerTip.h"

#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"

namespace tyrsk {

COMPONENT(GameScrollerTip, BoxPart) {
    FIELD(mText, scrollSpeed);
}

void GameScrollerTip::Show(std::string str) {
    SetActive(true);
    tipQue.push_back(std::move(str));
}

void GameScrollerTip::UpdateByGameUI(float dt) {
    if (showNextWait > 0) {
        Box* text = mText->GetBox();
        text->SetAnchoredPosition(text->AnchoredPosition() - Vec2(scrollSpeed * dt, 0));
        showNextWait -= dt;
    } else if (tipQue.empty()) {
        SetActive(false);
    } else {
        StartNext();
    }
}

void GameScrollerTip::StartNext() {
    mText->SetText(tipQue.front());
    tipQue.pop_front();
    mText->GetBox()->SetAnchoredPosition({0, 0});
    showNextWait = (mText->PreferredWidth() + GetBox()->Width()) / scrollSpeed;
}

}  // namespace tyrsk
