#pragma once

#include <cstdint>
#include <string>

#include "engine/scene/Node.h"
#include "gameCore/data/regions/RoleRegion.h"

namespace engine {
class Dropdown;
class Image;
class Label;
}  // namespace engine

namespace tyrsk {

class HeadIcon;
class PlayerBuffListPanel;

/// The part of the HUD about the controlled role: portrait, bars, PK mode and buffs.
class PlayerHeadPanel : public Component, public RoleRegion::RoleDataListener {
public:
    /// "4000/8000 (50.00%)", with large amounts in 万 or 亿.
    static std::string ExpText(int64_t cur, int64_t max);

    void RefreshUI();
    void RefreshPkMode();
    /// Writes the name of the player's own role.
    void RefreshNameText();

    void OnRoleAttChanged(int32_t dwId, int32_t attType, int32_t attValue) override;
    void OnRoleExpChanged(int32_t dwId) override;
    void OnRoleLevelChanged(int32_t dwId) override;
    void OnRoleStateChanged(int32_t dwId) override;
    void OnRoleDataInited(int32_t /*dwId*/) override { RefreshUI(); }
    void OnRoleDataUpdate(int32_t /*dwId*/) override { RefreshUI(); }

private:
    DECLARED(PlayerHeadPanel);

    void OnCreate() override;
    void RefreshHpBar(const BaseRoleSync& role);
    void RefreshMpBar(const BaseRoleSync& role);
    void RefreshLevelText();
    void RefreshPracticeButton();
    void OnHeadIconClicked();
    void OnPkModeChanged();
    void OnClickBtnCancelPractice();

    Ref<Label> roleName;
    Ref<Label> roleLevel;
    Ref<HeadIcon> headIcon;
    Ref<Dropdown> pkMode;
    // Each bar and each text is optional in the layout.
    Ref<Image> hpBar;
    Ref<Image> mpBar;
    Ref<Image> expBar;
    Ref<Label> hpBarTextInfo;
    Ref<Label> mpBarTextInfo;
    Ref<Label> expBarTextInfo;
    Ref<PlayerBuffListPanel> buffView;
    Ref<Node> dangerTip;
    Ref<Node> btnCancelPractice;
};

}  // namespace tyrsk
