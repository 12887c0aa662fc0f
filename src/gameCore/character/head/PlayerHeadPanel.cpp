#include "gameCore/character/head/PlayerHeadPanel.h"

#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Declare.h"
#include "engine/text/RichText.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/Constants.h"
#include "gameCore/character/attributes/ActorAttrLabel.h"
#include "gameCore/character/attributes/AttrTexts.h"
#include "gameCore/character/info/RoleInfoView.h"
#include "gameCore/data/RoleRecord.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/ui/HeadIcon.h"
#include "gameCore/world/player/hud/BuffListPanels.h"
#include "gameProtocal/tyrsk/OwnRole.h"
#include "gameProtocal/tyrsk/UnitState.h"
#include "gameProtocal/tyrsk/marry/Marriage.h"

namespace tyrsk {
namespace {

float Fraction(int64_t cur, int64_t max) {
    return max > 0 ? float(cur) / float(max) : 0;
}

void ShowBar(const Ref<Image>& bar, const Ref<Label>& label, float fill, const std::string& text) {
    if (!bar) return;
    bar->SetFillAmount(fill);
    if (label) label->SetText(text);
}

}  // namespace

COMPONENT(PlayerHeadPanel, Component) {
    FIELD(roleName, roleLevel, headIcon, pkMode, buffView, dangerTip, btnCancelPractice);
    OPTIONAL(hpBar, mpBar, expBar, hpBarTextInfo, mpBarTextInfo, expBarTextInfo);
    HANDLER(OnHeadIconClicked, OnPkModeChanged, OnClickBtnCancelPractice);
}

std::string PlayerHeadPanel::ExpText(int64_t cur, int64_t max) {
    constexpr int64_t kWan = 10'000, kYi = 100'000'000;
    const auto amount = [max](int64_t value) {
        if (max < kWan) return std::to_string(value);
        return max < kYi ? Format("{0:0.##}万", float(value) * 0.0001f) : Format("{0:0.##}亿", double(value) / kYi);
    };
    return Format("{0}/{1} ({2:F2}%)", amount(cur), amount(max), Fraction(cur, max) * 100);
}

void PlayerHeadPanel::OnCreate() {
    Cache<RoleRegion>().AddRoleDataListener(this);
    RefreshUI();
}

void PlayerHeadPanel::RefreshUI() {
    const auto role = Cache<RoleRegion>().ControllorRoleData();
    if (!role) return;
    headIcon->ShowRole(role.get());
    OnRoleExpChanged(role->dwId);
    RefreshLevelText();
    RefreshHpBar(*role);
    RefreshMpBar(*role);
    RefreshPkMode();
    RefreshPracticeButton();
    buffView->SetRoleId(role->dwId);
}

void PlayerHeadPanel::RefreshNameText() {
    roleName->SetText(AsWritten(Cache<RoleRegion>().playerRoleName()));
}

void PlayerHeadPanel::RefreshHpBar(const BaseRoleSync& role) {
    constexpr float kDangerous = 0.3f;
    const int32_t hp = AttValue(role, ActorAttrType::HP), max = AttValue(role, ActorAttrType::MaxHP);
    dangerTip->SetActive(max > 0 && Fraction(hp, max) <= kDangerous);
    ShowBar(hpBar, hpBarTextInfo, Fraction(hp, max), Format("{0}/{1}", hp, max));
}

void PlayerHeadPanel::RefreshMpBar(const BaseRoleSync& role) {
    const int32_t mp = AttValue(role, ActorAttrType::MP), max = AttValue(role, ActorAttrType::MaxMP);
    ShowBar(mpBar, mpBarTextInfo, Fraction(mp, max), Format("{0}/{1}", mp, max));
}

void PlayerHeadPanel::RefreshLevelText() {
    const auto role = Cache<RoleRegion>().ControllorRoleData();
    if (!role) return;
    const int32_t rebirths =
        role->dwId == Cache<RoleRegion>().playerRoleId() ? Cache<RoleRegion>().playerRoleRebirthLevel() : 0;
    roleLevel->SetText(Format(rebirths > 0 ? "{0}转{1}级" : "{1}级", rebirths, role->nLevel));
}

void PlayerHeadPanel::RefreshPkMode() {
    if (const auto player = Cache<RoleRegion>().PlayerRoleAttData()) pkMode->SetValueSilently(player->ePKState);
}

void PlayerHeadPanel::RefreshPracticeButton() {
    const auto role = Cache<RoleRegion>().ControllorRoleData();
    btnCancelPractice->SetActive(role && (role->dwState & Constants::ES_Practice));
}

// Notifications from RoleRegion

void PlayerHeadPanel::OnRoleAttChanged(int32_t, int32_t attType, int32_t) {
    const auto role = Cache<RoleRegion>().ControllorRoleData();
    if (!role) return;
    const auto type = ActorAttrType(attType);
    if (type == ActorAttrType::HP || type == ActorAttrType::MaxHP) RefreshHpBar(*role);
    if (type == ActorAttrType::MP || type == ActorAttrType::MaxMP) RefreshMpBar(*role);
}

void PlayerHeadPanel::OnRoleExpChanged(int32_t) {
    const auto role = Cache<RoleRegion>().ControllorRoleData();
    if (!role) return;
    const int64_t max = UpLevelExp::GetUpLevelExp(role->nLevel);
    ShowBar(expBar, expBarTextInfo, Fraction(role->nCurLevelExp, max), ExpText(role->nCurLevelExp, max));
    ActorAttrLabel::ShowAll(GetNode(), role);
}

void PlayerHeadPanel::OnRoleLevelChanged(int32_t dwId) {
    RefreshLevelText();
    OnRoleExpChanged(dwId);  // the realm and the bar's maximum depend on the level
}

void PlayerHeadPanel::OnRoleStateChanged(int32_t) {
    RefreshPkMode();
    RefreshPracticeButton();
}

// The controls

void PlayerHeadPanel::OnHeadIconClicked() {
    if (const auto role = Cache<RoleRegion>().ControllorRoleData()) RoleInfoView::Show(role);
}

void PlayerHeadPanel::OnPkModeChanged() {
    NetManager::Send(NET_SIC_change_pk_value{.eState = pkMode->Value()});
}

void PlayerHeadPanel::OnClickBtnCancelPractice() {
    if (const auto role = Cache<RoleRegion>().ControllorRoleData())
        NetManager::Send(marry::NET_SIC_cancel_practice{.dwRoleId = role->dwId});
}

}  // namespace tyrsk
