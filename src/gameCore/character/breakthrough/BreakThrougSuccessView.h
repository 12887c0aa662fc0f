#pragma once

#include <cstdint>

#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/ui/GameView.h"

namespace engine {
class Label;
}

namespace tyrsk {

class HeadIcon;

/// The role that has just broken through, whose new level may come later. Opens with the seconds that it took, or 0.
class BreakThrougSuccessView : public GameView, public RoleRegion::RoleDataListener {
public:
    static void Show(int32_t seconds);

private:
    DECLARED(BreakThrougSuccessView);

    void OnCreate() override;
    bool OnBeforeOpen(const Any& param) override;
    void OnOpend() override { Redraw(); }
    void OnRoleDataUpdate(int32_t dwId) override;
    void Redraw() override;

    Ref<HeadIcon> headIcon;
    Ref<Node> costTimeRow;
    Ref<Label> textCostTime;
    int32_t roleId = 0;
};

}  // namespace tyrsk
