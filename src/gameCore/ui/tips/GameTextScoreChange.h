#pragma once

#include <string_view>

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace engine {
class Label;
}

namespace tyrsk {

/// Counts up to the size of a change of score, beside an arrow for its direction, and then hides.
class GameTextScoreChange : public Component {
public:
    /// Equal numbers hide it. A count under way gives way to the new one.
    void SetNumber(float startNum, float targetNum);
    void SetTittle(std::string_view tittle);
    /// Either way the count goes back to 0.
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
