#pragma once

#include "gameCore/character/points/PointPanel.h"
#include "gameCore/data/regions/RolePointRegion.h"
#include "gameCore/data/regions/RoleRegion.h"

namespace engine {
class Image;
}  // namespace engine

namespace tyrsk {

class HeadIcon;
class IconImage;
class PooledNameLabel;
class StateImage;

/// The attributes of the player's own role. The temporary points stay until the server reports the role's new points.
class RoleDataPanel : public PointPanel,
                      public RoleRegion::RoleDataListener,
                      public RolePointRegion::RolePointListener {
public:
    virtual void RefreshUI();
    const BaseRoleSync* Subject() const override;

private:
    DECLARED(RoleDataPanel);

    void OnCreate() override;
    void OnEnable() override { RefreshUI(); }
    void OnRoleAttChanged(int32_t, int32_t, int32_t) override { RedrawSoon(); }
    void OnRoleExpChanged(int32_t) override { RedrawSoon(); }
    void OnRoleLevelChanged(int32_t) override { RedrawSoon(); }
    void OnRolePointChanged() override { ClearTemporaryAddPointAttr(); }

    void Redraw() override { RoleDataPanel::RefreshUI(); }
    void RefreshExpBar(const BaseRoleSync& role);

    void OnEnsureClicked() { SendPoints(0); }
    void OnResetClicked();

    // Optional in the layout.
    Ref<Label> roleName, roleLevel, expBarTextInfo;
    Ref<PooledNameLabel> guildInfo;
    Ref<HeadIcon> headIcon;
    Ref<IconImage> roleIcon;
    Ref<StateImage> roleProf;
    Ref<Image> expBar;
};

}  // namespace tyrsk
