#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"
#include "gameCore/data/DataPool.h"
#include "gameCore/data/regions/SpellMatrixRegion.h"

namespace engine {
class Dropdown;
class Image;
class Label;
}  // namespace engine

namespace tyrsk {

class CEntity;
class HeadIcon;
class OtherBuffListPanel;
class StateImage;

/// The HUD panel of the player's target. Code that changes a value of the target must call a refresh function.
class TargetHeadPanel : public Component,
                        public SpellMatrixRegion::SpellMatrixListener,
                        public DataPool::RoleNameListener {
public:
    /// Returns the panel of the HUD if it shows that unit, otherwise null.
    static TargetHeadPanel* Showing(int32_t unitId);

    /// Null hides the panel.
    void SetTarget(CEntity* ta);
    /// 0 without a target.
    int32_t targetActorId() const;
    void Refresh();
    void RefreshBuff();
    void RefreshNameText();
    /// Clears the player's target.
    void ShowNull();

private:
    DECLARED(TargetHeadPanel);

    void OnCreate() override;
    void OnUpdate() override;
    void UpdateOrAddspellMatrix(int32_t nId) override;
    void OnRoleNameUpdated(int32_t roleId, const std::string& name) override;
    bool IsFormation() const;
    void Show();
    void Hide() { SetActive(false); }
    void RefreshHeadIcon();
    void RefreshPkMode();
    void RefreshLevelText();
    void RefreshHpBar();
    void RefreshMpBar();
    void OnPkModeChanged();
    void OnDismantleClicked();
    void OnStateClick();
    void SetDiscipleState(uint8_t state);

    // The menu (TargetHeadPanelMenu.cpp)
    std::vector<std::string> MenuOfTarget() const;
    void OnHeadIconClicked();
    void OnMenuClicked(const std::string& menuName);

    Ref<Label> roleName;
    Ref<Label> roleLevel;
    Ref<HeadIcon> headIcon;
    Ref<Dropdown> pkMode;
    Ref<Image> hpBar;
    Ref<Image> mpBar;
    Ref<Label> hpBarTextInfo;
    Ref<Label> mpBarTextInfo;
    Ref<OtherBuffListPanel> buffListPanel;
    Ref<StateImage> stateControl;
    Ref<CEntity> targetActor;
    int32_t lev = -1;
};

}  // namespace tyrsk
