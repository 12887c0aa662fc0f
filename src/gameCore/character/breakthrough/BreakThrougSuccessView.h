#pragma once

#include <cstdint>

#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/ui/GameView.h"

namespace engine {
class Label;
}

namespace tyrsk {

class HeadIcon;

/// Shows the role that has just broken through. Its new level may arrive later. The window's parameter is the duration
/// of the breakthrough in seconds, or 0.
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
