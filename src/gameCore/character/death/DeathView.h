#pragma once

#include <cstdint>
#include <optional>

#include "gameCore/ui/GameView.h"
#include "gameProtocal/tyrsk/dulm/Life.h"

namespace engine {
class Label;
class SkeletonGraphic;
}  // namespace engine

namespace tyrsk {

/// The record of the leader's life at its end, and the start of the family's rebirth.
class DeathView : public GameView {
public:
    static void Show(const dulm::S2C_RoleDeadRecord& record);

    /// The rebirth with chosen talents, and the merit that it costs. It lasts until the view is opened again.
    void SetSendAndTotalCost(int32_t totalCost, std::optional<dulm::C2S_RoleReborn> send);

    bool OnBeforeOpen(const Any& param) override;

private:
    DECLARED(DeathView);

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
};

}  // namespace tyrsk
