#pragma once

#include <memory>

#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/ui/GameView.h"

namespace tyrsk {

class HeadIcon;
class RoleUILoader;

/// Presents a role that has just joined the family, and then the next one. The window's parameter is the role's
/// std::shared_ptr<BaseRoleSync> or its id. With an id, the record may arrive later. Another window can contain this
/// view as `<RoleCard component="LotteryRoleView"/>`.
class LotteryRoleView : public GameView, public RoleRegion::RoleDataListener {
public:
    static void Show(int32_t roleId);

    /// Null shows the placeholder.
    void SetRoleData(std::shared_ptr<BaseRoleSync> roleSync);

    bool OnBeforeOpen(const Any& param) override;
    void OnClosed() override;
    void OnOpend() override { SetRoleData(roleData); }

private:
    DECLARED(LotteryRoleView);

    void OnCreate() override;
    void OnRoleDataUpdate(int32_t dwId) override;
    void Redraw() override;
    void RefreshInfo();
    void RefreshShowModel();
    void OnReleaseClicked();
    void OnReleaseConfirm(int32_t roleId);

    Ref<RoleUILoader> roleUILoader;
    Ref<HeadIcon> headIcon;
    /// The role's details, and the placeholder when there is no role.
    Ref<Node> details, nobody;
    /// Optional.
    Ref<Node> roleTitle, monsterTitle, btnRelease;
    int32_t openedFor = 0;
    std::shared_ptr<BaseRoleSync> roleData;
};

}  // namespace tyrsk
