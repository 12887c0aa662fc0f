#include "gameCore/ui/GameCostConfirmBox.h"

#include <utility>

#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"

namespace tyrsk {

COMPONENT(GameCostConfirmBox, GameConfirmBox) {
    FIELD(mShowText, mNoRemind);
    HANDLER(OnOkClicked, OnCancelClicked);
}

void GameCostConfirmBox::Init(const std::string& showText, Any content, ResultCallback cb) {
    mShowText->SetText(showText);
    // All questions share this box, so reset the toggle.
    mNoRemind->SetActive(true);
    mNoRemind->SetOn(false);
    this->content = std::move(content);
    resultCallback = std::move(cb);
}

void GameCostConfirmBox::HideRemind() {
    mNoRemind->SetActive(false);
}

void GameCostConfirmBox::Answer(uint8_t result) {
    const ResultCallback callback = std::exchange(resultCallback, nullptr);
    if (callback) callback(result, mNoRemind->IsOn(), std::exchange(content, nullptr));
    const bool asksAgain = resultCallback != nullptr;
    if (!asksAgain) Close();
}

}  // namespace tyrsk
