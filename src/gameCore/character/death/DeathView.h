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

/// Shows the record of the leader's life after the death, and starts the rebirth.
class DeathView : public GameView, public RoleRegion::RoleDataListener {
public:
    static void Show(const dulm::S2C_RoleDeadRecord& record);

    /// Stores the rebirth request with the chosen talents, and its cost in merit. Opening the view again resets both.
    void SetSendAndTotalCost(int32_t totalCost, std::optional<dulm::C2S_RoleReborn> send);

    bool OnBeforeOpen(const Any& param) override;

private:
    DECLARED(DeathView);

    void OnCreate() override;
    /// The merit for this life may arrive after the record.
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
