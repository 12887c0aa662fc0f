#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "gameCore/ui/GameView.h"

namespace engine {
class Dropdown;
class Slider;
}  // namespace engine

namespace tyrsk {

class PlayerSetting;
struct PlayerSettingValues;
class SelectableShow;
class TabView;

/// The settings window. Each page has a tab in the slot "settings.tabs" and a box in the slot "settings.pages". Opening
/// the window also enables its visible page. If the window's parameter is an int, it selects a tab.
///
/// The controls below are optional, because each page of the layout has only some of them.
class SettingView : public GameView {
public:
    /// Opens the page where the player puts potions on the skill bar, with the first free place selected.
    static void ShowPotions();

    bool OnBeforeOpen(const Any& param) override;
    void OnOpend() override { InitUI(); }
    void OnClosed() override;
    /// Fills the controls with the stored values.
    void FillControls();

private:
    DECLARED(SettingView);

    void OnCreate() override;
    void OnUpdate() override;
    void BindThresholds();
    void BindSwitches();
    void BindDisplay();
    /// Connects a control, if the layout has it, to a setting. `read` returns the value to show, and `write` receives
    /// the player's changes.
    void Bind(const Ref<Slider>& slider, std::function<float()> read, std::function<void(float)> write);
    void Bind(const Ref<SelectableShow>& toggle, std::function<bool()> read, std::function<void(bool)> write);
    void Bind(const Ref<Slider>& slider, uint8_t PlayerSettingValues::*field, void (PlayerSetting::*change)(uint8_t));
    void Bind(const Ref<SelectableShow>& toggle, bool PlayerSettingValues::*field, void (PlayerSetting::*change)(bool));
    void InitUI();

    void ListResolutions();
    void OnResetFovClicked();
    void OnReincarnationClicked();
    void OnReturnLoginClicked();
    void ReturnToLogin();

    Ref<TabView> tabView;
    Ref<Slider> hp1Setting, hp2Setting, mp1Setting, mp2Setting, rpSetting, tpSetting;
    Ref<Slider> petHp1Setting, petHp2Setting, petMp1Setting, petMp2Setting;
    Ref<Slider> musicVolumeSetting, audioVolumeSetting, fovSetting, shadowSetting, resolutionLevel, qualityLevel;
    Ref<SelectableShow> hideOtherEffect, hideOtherPlayer, hideShadow, simpleAvatarShow;
    Ref<SelectableShow> openAutoAttack, freeCamera, openClickMove, floatingPlayerMoveJoyStick;
    Ref<Dropdown> drop_res;
    /// The screen size for which `drop_res` was filled.
    Vec2 listedScreen{};
    /// Parts of the layout that only some platforms show, such as the row of `drop_res` or that of `resolutionLevel`,
    /// which change the same setting.
    std::vector<Ref<Node>> desktopOnly, mobileOnly;

    std::vector<std::function<void()>> fillers;
    /// True while the controls are being filled. A slider's change is not stored then, because a slider cannot hold
    /// every stored value exactly.
    bool filling = false;
    bool hadChangedResolutionLevel = false;
    bool hadChangedQualityLevel = false;
};

}  // namespace tyrsk
