#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "Zevrin.CoreModule/Any.h"
#include "gameCore/ui/GameConfirmBox.h"

namespace engine {
class Label;
class Toggle;
}  // namespace engine

namespace tyrsk {

/// The shared yes-or-no box for spending, opened by the name "GameCostConfirmBox" with a set-up that calls Init.
class GameCostConfirmBox : public GameConfirmBox {
public:
    /// `result` is 1 for OK and 0 for Cancel; `noRemind` is the player's wish not to be asked again.
    using ResultCallback = std::function<void(uint8_t result, bool noRemind, const Any& content)>;

    /// Shows the toggle, turned off. `cb` may outlive its caller: capture a Ref.
    void Init(const std::string& showText, Any content, ResultCallback cb);
    /// After Init, for a question that is always asked.
    void HideRemind();

    void OnOkClicked() { Answer(1); }
    void OnCancelClicked() { Answer(0); }
    /// Also by Escape, which is an answer too.
    void OnClosed() override {
        if (resultCallback) Answer(0);
    }

private:
    DECLARED(GameCostConfirmBox);
    void Answer(uint8_t result);

    Ref<Label> mShowText;
    Ref<Toggle> mNoRemind;
    ResultCallback resultCallback;
    Any content;
};

}  // namespace tyrsk
