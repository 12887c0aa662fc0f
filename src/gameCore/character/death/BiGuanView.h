#pragma once

#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/ui/GameView.h"
#include "gameProtocal/tyrsk/dulm/Life.h"

namespace engine {
class Label;
}

namespace tyrsk {

class CustomListView;

/// The report on what has happened to the family while the player was away. At a login, it may arrive before the
/// members' records.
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
    /// The members whose records have not arrived yet.
    std::vector<int32_t> awaited;
};

}  // namespace tyrsk
