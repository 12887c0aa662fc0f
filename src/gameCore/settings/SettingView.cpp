/*
 * Connects the sliders, switches and resolution dropdown of the settings window to the stored
 * settings. OnCreate binds each control that the layout has. A binding leaves a filler, which
 * copies the stored value into the control, and a listener, which stores what the player changes.
 * Opening the window and the arrival of saved settings both run the fillers, with `filling` set so
 * that sliders do not write back. Closing the window requests a save and, if a resolution or
 * quality change was flagged, shows a notice.
 */
#include "gameCore/settings/SettingView.h"

#include <algorithm>

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Numeric.h"
#include "engine/render/Screen.h"
#include "engine/scene/Declare.h"
#include "engine/system/Platform.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Slider.h"
#include "gameBase/UIKit/TabView.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/StringConfig.h"
#include "gameConfigs/tables/RoleLevelUp.h"
#include "gameCore/data/GameEvents.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/data/settings/GameQualitySetting.h"
#include "gameCore/data/settings/PlayerSetting.h"
#include "gameCore/login/LoadLoginScene.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/dialogs/AskToConfirm.h"
#include "gameCore/ui/dialogs/MessageBox.h"
#include "gameCore/world/player/hud/SkillSettingPage.h"
#include "gameProtocal/tyrsk/OwnRole.h"
#include "gameProtocal/tyrsk/dulm/Life.h"

namespace tyrsk {
namespace {

using Setting = PlayerSetting;

// OnBeforeOpen selects this tab when the window's parameter is an item kind instead of an index.
constexpr int kSkillTab = 0;
/// In the slider's units.
constexpr float kResetFov = 15;
// The field of view is stored as a percentage of the slider's range, so 0 means Min and 100 means
// Max.
constexpr float kHundredPercent = 100;

}  // namespace

COMPONENT(SettingView, GameView) {
    // Required, unlike the controls below, so OnBeforeOpen uses it without a check.
    FIELD(tabView);
    OPTIONAL(hp1Setting, hp2Setting, mp1Setting, mp2Setting, rpSetting, tpSetting);
    OPTIONAL(petHp1Setting, petHp2Setting, petMp1Setting, petMp2Setting);
    OPTIONAL(musicVolumeSetting, audioVolumeSetting, fovSetting, shadowSetting, resolutionLevel, qualityLevel);
    OPTIONAL(hideOtherEffect, hideOtherPlayer, hideShadow, simpleAvatarShow);
    OPTIONAL(openAutoAttack, freeCamera, openClickMove, floatingPlayerMoveJoyStick);
    OPTIONAL(drop_res, desktopOnly, mobileOnly);
    HANDLER(OnResetFovClicked, OnReincarnationClicked, OnReturnLoginClicked);
}

void SettingView::OnCreate() {
    GameView::OnCreate();
    BindThresholds();
    BindSwitches();
    BindDisplay();
    Bind(musicVolumeSetting, &Setting::musicEffectVolume, &Setting::ChangeMusicEffectVolume);
    Bind(audioVolumeSetting, &Setting::audioEffectVolume, &Setting::ChangeAudioEffectVolume);

    for (const auto& part : desktopOnly) part->SetActive(Platform::IsWindows());
    for (const auto& part : mobileOnly) part->SetActive(Platform::IsMobile());
    // The rest of the method needs the dropdown. A binding for another control must go above this
    // line, or layouts without `drop_res` lose it.
    if (!drop_res) return;
    ListResolutions();
    drop_res->onChange.Add(this, [this](int index) {
        QualitySettingHelper::SetResolutionLevel(index, index == 0, true);
        // Lists again so that the selected entry is the level the helper now reports, which need
        // not be the row that was clicked.
        ListResolutions();
    });
}

// Polls the size, so the list also follows a window that was resized by other means.
// ListResolutions remembers the size, so one resize rebuilds the list once.
void SettingView::OnUpdate() {
    if (drop_res && Screen::Size() != listedScreen) ListResolutions();
}

// Shows the named resolutions and, if the current one is not among them, an extra entry with the
// real screen size. With three names and no reported level, `unlisted` and `shown` are both 3, so
// a fourth entry such as "1280x720" is added and selected. With level 1, the three names stay as
// they are and the second is selected. A level past the end is treated like a missing one.
void SettingView::ListResolutions() {
    listedScreen = Screen::Size();
    std::vector<std::string> options = QualitySettingHelper::ScreenResolutionName();
    const int unlisted = int(options.size());
    const int shown = std::min(QualitySettingHelper::GetShownResolutionLevel().value_or(unlisted), unlisted);
    if (shown == unlisted) options.push_back(Format("{0}x{1}", Screen::Width(), Screen::Height()));
    drop_res->SetOptions(options);
    // Silent, because the dropdown's listener would set the resolution and call this method again.
    drop_res->SetValueSilently(shown);
}

void SettingView::BindThresholds() {
    Bind(hp1Setting, &Setting::autoUseHpItem, &Setting::ChangeAutoUseHpItem);
    Bind(hp2Setting, &Setting::autoUseHp2Item, &Setting::ChangeAutoUseHp2Item);
    Bind(mp1Setting, &Setting::autoUseMpItem, &Setting::ChangeAutoUseMpItem);
    Bind(mp2Setting, &Setting::autoUseMp2Item, &Setting::ChangeAutoUseMp2Item);
    Bind(rpSetting, &Setting::autoUseRpItem, &Setting::ChangeAutoUseRpItem);
    Bind(tpSetting, &Setting::autoUseTpItem, &Setting::ChangeAutoUseTpItem);
    Bind(petHp1Setting, &Setting::petAutoUseHpItem, &Setting::ChangePetAutoUseHpItem);
    Bind(petHp2Setting, &Setting::petAutoUseHp2Item, &Setting::ChangePetAutoUseHp2Item);
    Bind(petMp1Setting, &Setting::petAutoUseMpItem, &Setting::ChangePetAutoUseMpItem);
    Bind(petMp2Setting, &Setting::petAutoUseMp2Item, &Setting::ChangePetAutoUseMp2Item);
}

void SettingView::BindSwitches() {
    Bind(hideOtherEffect, &Setting::hideOtherEffect, &Setting::ChangeHideOtherEffect);
    Bind(hideOtherPlayer, &Setting::hideOtherPlayer, &Setting::ChangeHideOtherPlayer);
    Bind(simpleAvatarShow, &Setting::isShowSimpleAvatar, &Setting::ChangeShowSimpleAvatar);
    Bind(openAutoAttack, &Setting::isOpenAutoAttack, &Setting::ChangeIsOpenAutoAttack);
    Bind(freeCamera, &Setting::freeCamera, &Setting::ChangeFreeCamera);
    Bind(openClickMove, &Setting::isOpenClickMove, &Setting::ChangeIsOpenClickMove);
    Bind(floatingPlayerMoveJoyStick, &Setting::enableFloatingPlayerMoveJoyStick,
         &Setting::ChangeEnableFloatingPlayerMoveJoyStick);
}

// The lambdas here use their sliders without a null check. That holds because Bind drops both
// lambdas when the control is missing.
void SettingView::BindDisplay() {
    const auto fovRange = [this] { return fovSetting->Max() - fovSetting->Min(); };
    // Converts between the stored percentage and the slider's units. On a slider from 10 to 30, a
    // stored 50 is shown as 10 + 20 * 50 / 100 = 20, and moving the slider to 20 stores (20 - 10)
    // * 100 / 20 = 50. The range is read at each call, so it follows the slider's current limits.
    Bind(
        fovSetting, [=, this] { return fovSetting->Min() + fovRange() * Setting::Instance().fov / kHundredPercent; },
        [=, this](float value) {
            Setting::Instance().ChangeFov(ToInt<uint8_t>((value - fovSetting->Min()) * kHundredPercent / fovRange()));
        });

    // The slider and the switch show the same setting, so a change of one must update the other.
    const auto changeShadows = [this](uint8_t level) {
        Setting::Instance().ChangeShadowLevel(level);
        // Refills all bound controls, not just these two. `filling` keeps the shadow slider from
        // calling changeShadows again.
        FillControls();
    };
    Bind(
        shadowSetting, [] { return Setting::Instance().realTimeShadowLevel; },
        [=](float value) { changeShadows(ToInt<uint8_t>(value)); });
    // Switching shadows back on sets level 1. The level from before is not remembered, so hiding
    // at level 3 and showing again gives 1.
    Bind(
        hideShadow, [] { return Setting::Instance().realTimeShadowLevel == 0; },
        [=](bool hide) { changeShadows(hide ? 0 : 1); });

    Bind(resolutionLevel, GameQualitySetting::GetResolutionLevel, [this](float value) {
        // Combined with the earlier result, so a later call that returns false does not clear a
        // change already made since the window opened.
        hadChangedResolutionLevel |= GameQualitySetting::SetResolutionLevel(ToInt(value), false);
    });
    Bind(qualityLevel, GameQualitySetting::GetStoredQualityLevel,
         [this](float value) { hadChangedQualityLevel = GameQualitySetting::SetQualityLevel(ToInt(value), false); });
}

// A missing slider gets neither filler nor listener. The other slider overload ends here too, so
// the null check and the `filling` check are in one place.
void SettingView::Bind(const Ref<Slider>& slider, std::function<float()> read, std::function<void(float)> write) {
    if (!slider) return;
    // Notifies the listeners, because the slider's label must change too.
    fillers.push_back([slider, read] { slider->SetValue(read()); });
    slider->onChange.Add(this, [this, write](float value) {
        if (!filling) write(value);
    });
}

// `write` runs on each change that the toggle reports, whether or not the controls are being
// filled.
void SettingView::Bind(const Ref<SelectableShow>& toggle, std::function<bool()> read, std::function<void(bool)> write) {
    if (!toggle) return;
    fillers.push_back([toggle, read] { toggle->SetSelected(read()); });
    toggle->OnSelecteChanged.Add(this, write);
}

// Reads the field afresh at each fill, but writes through the `change` method so that the
// setting's own handling runs. The lambdas select the general overload above. A member pointer
// would not fit it, as it cannot be called without an object.
void SettingView::Bind(const Ref<Slider>& slider, uint8_t PlayerSettingValues::*field,
                       void (PlayerSetting::*change)(uint8_t)) {
    Bind(
        slider, [field] { return Setting::Instance().*field; },
        [change](float value) { (Setting::Instance().*change)(ToInt<uint8_t>(value)); });
}

void SettingView::Bind(const Ref<SelectableShow>& toggle, bool PlayerSettingValues::*field,
                       void (PlayerSetting::*change)(bool)) {
    Bind(
        toggle, [field] { return Setting::Instance().*field; },
        [change](bool on) { (Setting::Instance().*change)(on); });
}

// Hands the item kind over as the window's parameter. OnBeforeOpen turns it into a page type and a
// tab.
void SettingView::ShowPotions() {
    GameUI::Open("SettingView", SkillSettingPage::SkillItemType::Elixir);
}

bool SettingView::OnBeforeOpen(const Any& param) {
    if (const auto* kind = param.TryAs<SkillSettingPage::SkillItemType>()) {
        // The skill page may be on a hidden tab, so inactive nodes are searched too. The layout
        // must contain such a page. The kind is set before the tab is selected, so the page
        // already has it when it appears.
        GetNode()->FindInChildren<SkillSettingPage>(Inactive::Include)->curPageType = *kind;
        tabView->SetSelectedIndex(kSkillTab);
    } else if (const int* tab = param.HasValue() ? ParamAs<int>(param) : nullptr) {
        tabView->SetSelectedIndex(*tab);
    }
    return true;
}

void SettingView::InitUI() {
    FillControls();
    // Each opening starts with clear flags, so OnClosed reports what changed since this opening.
    hadChangedResolutionLevel = hadChangedQualityLevel = false;
    if (auto* skillPage = GetNode()->FindInChildren<SkillSettingPage>()) skillPage->SelectContent();
}

// `filling` is a plain flag, not a count. A filler must not call this method itself, because the
// inner call would clear the flag before the outer loop ends.
void SettingView::FillControls() {
    filling = true;
    for (const auto& fill : fillers) fill();
    filling = false;
}

ON(SavedSettingsArrived) {
    auto* view = GameUI::Opened<SettingView>();
    // A closed window needs nothing, because InitUI reads the stored values at the next opening.
    if (!view) return;
    view->FillControls();
    if (auto* skillPage = view->GetNode()->FindInChildren<SkillSettingPage>()) skillPage->InitView();
}

void SettingView::OnClosed() {
    // Requested at each closing, before the early return, because the flags cover just resolution
    // and quality and not the other settings.
    Setting::Instance().RequestSaveToServer();
    if (!hadChangedResolutionLevel && !hadChangedQualityLevel) return;
    const std::string caption = StringConfig::GetValue("IKnow");
    // The fallback keeps the button from having no text when the table gives an empty string.
    MessageBox::Show(StringConfig::GetValue("E_Client_12"), caption.empty() ? "我知道了" : caption, {});
}

void SettingView::OnResetFovClicked() {
    // Set through the slider and not the setting, so that its listener converts the value to a
    // percentage and its label follows. On a slider from 10 to 30, 15 is stored as 25.
    if (fovSetting) fovSetting->SetValue(kResetFov);
}

void SettingView::OnReincarnationClicked() {
    const auto role = Cache<RoleRegion>().PlayerRoleAttData();
    const auto* level = role ? config::RoleLevelUp::Find(role->baseRole.nLevel) : nullptr;
    // Without role data, or without a table record for the role's level, there is no reward to
    // quote, so no question is asked.
    if (!level) return;
    // The merit left after the PK value is taken off, but never below zero. A reward of 100 with a
    // PK value of 30 gives 70, and with 150 it gives 0. The subtraction is done in 64 bits so that
    // it cannot overflow.
    const int64_t merit = std::max<int64_t>(0, int64_t{level->meritsRewards} - role->iPKValue);
    AskToConfirm(Format("转世后，角色将年龄回归初始，丢失一切修为，修士一切技能，重头开始修炼，当前境界可获得功德{0}"
                        "点，当前罪恶值{1}点，受到罪恶值影响将获得{2}点功德。是否确认转世重修？",
                        level->meritsRewards, role->iPKValue, merit),
                 this, [this] {
                     NetManager::Send(dulm::C2S_KillSelf{});
                     Close();  // the next life starts in the game, not in this window
                 });
}

void SettingView::OnReturnLoginClicked() {
    AskToConfirm(StringConfig::GetValue("E_Client_10"), this, [this] { ReturnToLogin(); });
}

void SettingView::ReturnToLogin() {
    // The view and its pages save when they close, and need the role's data for that.
    BeforeGameSceneChangedClose();
    Raise(LeavingServer{});
    LoadLoginScene();
}

}  // namespace tyrsk
