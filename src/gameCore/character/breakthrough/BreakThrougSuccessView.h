#pragma once

#include <cstdint>

#include "gameCore/ui/GameView.h"

namespace engine {
class Label;
}

namespace tyrsk {

class HeadIcon;

/// The role that has just broken through. Opens with the seconds that it took, or 0.
class BreakThrougSuccessView : public GameView {
public:
    static void Show(int32_t seconds);

private:
    DECLARED(BreakThrougSuccessView);

    bool OnBeforeOpen(const Any& param) override;
    void OnOpend() override;

    Ref<HeadIcon> headIcon;
    Ref<Node> costTimeRow;
    Ref<Label> textCostTime;
};

}  // namespace tyrsk
