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

/// The shared yes-or-no question before the player spends something. Open it with OpenConfirmBox("GameCostConfirmBox",
/// ...) and call Init in the callback.
class GameCostConfirmBox : public GameConfirmBox {
public:
    /// `result` is 1 for OK and 0 for Cancel. `noRemind` is true when the player chose not to be asked again.
    using ResultCallback = std::function<void(uint8_t result, bool noRemind, const Any& content)>;

    /// Also shows the "don't ask again" toggle, switched off. `cb` may run after its caller is destroyed: capture a
    /// Ref.
    void Init(const std::string& showText, Any content, ResultCallback cb);
    /// Hides the "don't ask again" toggle. Call it after Init.
    void HideRemind();

    void OnOkClicked() { Answer(1); }
    void OnCancelClicked() { Answer(0); }
    /// Closing the box without an answer, for example with Escape, counts as Cancel.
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
