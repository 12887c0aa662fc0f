#pragma once

#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/ui/GameView.h"
#include "gameProtocal/tyrsk/dulm/Life.h"

namespace engine {
class Label;
}

namespace tyrsk {

class CustomListView;

/// What became of the family while the player was away. At a login it may come ahead of the members' records.
class BiGuanView : public GameView, public RoleRegion::RoleDataListener {
public:
    static void Show(const dulm::S2C_ShowRoleOfflineInfo& report);

private:
    DECLARED(BiGuanView);

    void OnCreate() override;
    bool OnBeforeOpen(const Any& param) override;
    void OnOpend() override { Redraw(); }
    void OnRoleDataUpdate(int32_t dwId) override;
    void Redraw() override;

    Ref<Label> timeText;
    Ref<CustomListView> expContent;
    Ref<CustomListView> deadContent;
    dulm::S2C_ShowRoleOfflineInfo report;
    /// Whose records are not there yet.
    std::vector<int32_t> awaited;
};

}  // namespace tyrsk
