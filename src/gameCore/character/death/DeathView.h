#pragma once

#include <cstdint>
#include <optional>

#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/ui/GameView.h"
#include "gameProtocal/tyrsk/dulm/Life.h"

namespace config {
struct RoleLevelUp;
}

namespace engine {
class Label;
class SkeletonGraphic;
}  // namespace engine

namespace tyrsk {

/// The record of the leader's life at its end, and the start of the family's rebirth.
class DeathView : public GameView, public RoleRegion::RoleDataListener {
public:
    static void Show(const dulm::S2C_RoleDeadRecord& record);

    /// The rebirth with chosen talents, and the merit that it costs. It lasts until the view is opened again.
    void SetSendAndTotalCost(int32_t totalCost, std::optional<dulm::C2S_RoleReborn> send);

    bool OnBeforeOpen(const Any& param) override;

private:
    DECLARED(DeathView);

    void OnCreate() override;
    /// The merit of this life may come after its record.
    void OnRoleDataUpdate(int32_t) override { RedrawSoon(); }
    void Redraw() override;
    void WriteRecord(const dulm::S2C_RoleDeadRecord& recv);
    void DrawFigure();
    void OnSelectTalentClick();
    void OnResetGameClicked();

    Ref<Label> descText;
    Ref<Label> deadText;
    Ref<Label> costText;
    Ref<SkeletonGraphic> roleSkeleton;
    std::optional<dulm::C2S_RoleReborn> send;
    int32_t totalCost = 0;
    int16_t birthNum = 0;
    const config::RoleLevelUp* reachedLevel = nullptr;
};

}  // namespace tyrsk
