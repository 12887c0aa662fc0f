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

/// The settings window. A page is a tab in the slot "settings.tabs" and a box in "settings.pages"; it is enabled at
/// each opening at which it is shown. An int as the open parameter selects that tab.
///
/// The pages bind whichever of the controls below they want to offer.
class SettingView : public GameView {
public:
    /// Where the player puts them on the skill bar, with its first free place chosen.
    static void ShowPotions();

    bool OnBeforeOpen(const Any& param) override;
    void OnOpend() override { InitUI(); }
    void OnClosed() override;
    /// Shows the stored values.
    void FillControls();

private:
    DECLARED(SettingView);

    void OnCreate() override;
    void OnUpdate() override;
    void BindThresholds();
    void BindSwitches();
    void BindDisplay();
    /// Ties a control, if there is one, to a setting: `read` fills it, and `write` hears of the player's changes.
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
    /// For which `drop_res` was filled.
    Vec2 listedScreen{};
    /// The rows of `drop_res` and of `resolutionLevel`, which store the same level: a platform shows one of them.
    Ref<Node> desktopOnly, mobileOnly;

    std::vector<std::function<void()>> fillers;
    /// A control cannot hold every stored value, so it must not write back what it is filled with.
    bool filling = false;
    bool hadChangedResolutionLevel = false;
    bool hadChangedQualityLevel = false;
};

}  // namespace tyrsk
