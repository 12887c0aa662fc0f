#pragma once

#include <array>
#include <map>

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"
#include "gameCore/data/regions/RolePointRegion.h"
#include "gameCore/data/regions/RoleRegion.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace tyrsk {

class IconImage;
class PooledNameLabel;
class StateImage;

/// The attributes that take points are the first so many.
inline constexpr int32_t kPrimaryAttributes = 6;

/// The attributes of the player's own role. Points are first spread on the page, whose entries preview the effect, and
/// stay there until the server reports the points anew.
class RoleDataPanel : public Component, public RoleRegion::RoleDataListener, public RolePointRegion::RolePointListener {
public:
    virtual void RefreshUI();

    /// These two are false when they change nothing.
    bool IncreaseTemporaryAddPointAttr(int32_t attType);
    bool DecreaseTemporaryAddPointAttr(int32_t attType);
    /// Keeps to the points at hand, and gives the value that was set.
    int32_t TryChangeTemporaryAddPointAttr(int32_t attType, int32_t attValue);
    void ClearTemporaryAddPointAttr();

    int32_t GetTemporaryAddPointRemaindPointNum() const;
    /// The most that this attribute could be given.
    int32_t GetAllocableTemporaryAddPointRemaindPointNum(int32_t attType) const;
    int32_t TemporaryPoints(int32_t attType) const;
    /// What the temporary points would change that attribute by.
    int32_t Preview(int32_t attType) const;

private:
    DECLARED(RoleDataPanel);

    void OnCreate() override;
    void OnEnable() override { RefreshUI(); }
    void OnRoleAttChanged(int32_t, int32_t, int32_t) override { RefreshIfShown(); }
    void OnRoleExpChanged(int32_t) override { RefreshIfShown(); }
    void OnRoleLevelChanged(int32_t) override { RefreshIfShown(); }
    void OnRolePointChanged() override { ClearTemporaryAddPointAttr(); }

    void RefreshIfShown();
    void RefreshEntries();
    void RefreshExpBar(const BaseRoleSync& role);
    void ResetTemporaryShowAttr();
    int32_t TemporaryTotal() const;

    void OnEnsureClicked();
    void OnResetClicked();

    // Each may be empty.
    Ref<Label> roleName, roleLevel, expBarTextInfo;
    Ref<PooledNameLabel> guildInfo;
    Ref<IconImage> roleIcon;
    Ref<StateImage> roleProf;
    Ref<Image> expBar;

    std::array<int32_t, kPrimaryAttributes> temporaryAddPointAttr{};
    std::map<int32_t, int32_t> temporaryShowAttr;
};

}  // namespace tyrsk
