#pragma once

#include <string_view>

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace engine {
class Label;
}

namespace tyrsk {

/// Shows how much a score has changed: an arrow up or down, and a number that counts up from 0. Then hides itself.
class GameTextScoreChange : public Component {
public:
    /// Shows the change from `startNum` to `targetNum`, and replaces a change that is still shown. Hides when the
    /// numbers are equal.
    void SetNumber(float startNum, float targetNum);
    void SetTittle(std::string_view tittle);
    /// Also resets the shown number to 0.
    void Show(bool bShow);

private:
    DECLARED(GameTextScoreChange);

    void OnUpdate() override;
    void SetShownNumber(float number);

    Ref<Label> tittle;
    Ref<Label> mShowText;
    Ref<Node> arrow_up;
    Ref<Node> arrow_down;
    float offset = 0;
    float elapsed = 0;
};

}  // namespace tyrsk
