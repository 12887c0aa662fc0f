#include "gameCore/character/disciples/LotteryRoleView.h"

#include <deque>

#include "Zevrin.CoreModule/Runtime.h"
#include "engine/scene/Declare.h"
#include "gameBase/net/NetManager.h"
#include "gameCore/character/attributes/ActorAttrLabel.h"
#include "gameCore/character/figures/RoleUILoader.h"
#include "gameCore/data/GameEvents.h"
#include "gameCore/data/RoleRecord.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/HeadIcon.h"
#include "gameCore/ui/dialogs/AskToConfirm.h"
#include "gameProtocal/tyrsk/hero/Hero.h"

namespace tyrsk {
namespace {

/// New family members that LotteryRoleView has not shown yet. Stored here because they may arrive while the window is
/// loading.
struct Newcomers : Singleton<Newcomers> {
    std::deque<int32_t> waiting;
};

/// Shows the next new member, unless the window is already open.
void PresentNext() {
    const auto& waiting = Newcomers::Instance().waiting;
    if (!waiting.empty() && !GameUI::Opened<LotteryRoleView>()) GameUI::Open("LotteryRoleView", waiting.front());
}

/// Also finds a child that belongs to the other parent's family.
std::shared_ptr<BaseRoleSync> RecordOf(int32_t roleId) {
    const auto own = Cache<RoleRegion>().GetRoleData(roleId);
    return own ? own : Cache<RoleRegion>().GetOtherRoleData(roleId);
}

}  // namespace

COMPONENT(LotteryRoleView, GameView) {
    FIELD(roleUILoader, headIcon, details, nobody);
    OPTIONAL(roleTitle, monsterTitle, btnRelease);
    HANDLER(OnReleaseClicked);
}

ON(FamilyMemberWelcomed) {
    LotteryRoleView::Show(event.roleId);
}

ON(NewEntry) {
    Newcomers::Instance().waiting.clear();
}

void LotteryRoleView::Show(int32_t roleId) {
    Newcomers::Instance().waiting.push_back(roleId);
    PresentNext();
}

void LotteryRoleView::OnCreate() {
    ListenOnlyWhileShown();
    Cache<RoleRegion>().AddRoleDataListener(this);
}

bool LotteryRoleView::OnBeforeOpen(const Any& param) {
    const auto* roleId = param.TryAs<int32_t>();
    const auto* record = roleId ? nullptr : ParamAs<std::shared_ptr<BaseRoleSync>>(param);
    roleData = roleId ? RecordOf(*roleId) : record ? *record : nullptr;
    openedFor = roleId ? *roleId : roleData ? roleData->dwId : 0;
    std::erase(Newcomers::Instance().waiting, openedFor);
    return true;
}

void LotteryRoleView::OnClosed() {
    PresentNext();
}

void LotteryRoleView::OnRoleDataUpdate(int32_t dwId) {
    if (dwId == openedFor) RedrawSoon();
}

void LotteryRoleView::Redraw() {
    roleData ? RefreshInfo() : SetRoleData(RecordOf(openedFor));
}

void LotteryRoleView::SetRoleData(std::shared_ptr<BaseRoleSync> roleSync) {
    roleData = std::move(roleSync);
    RefreshInfo();
    RefreshShowModel();
}

void LotteryRoleView::RefreshInfo() {
    details->SetActive(roleData != nullptr);
    nobody->SetActive(!roleData);
    ActorAttrLabel::ShowAll(GetNode(), roleData);
    if (btnRelease) btnRelease->SetActive(roleData && Cache<RoleRegion>().GetRoleData(roleData->dwId));
}

void LotteryRoleView::RefreshShowModel() {
    if (!roleData) return;
    const bool isPerson = !IsBeast(*roleData);
    roleUILoader->SetActive(isPerson);
    headIcon->SetActive(!isPerson);
    if (roleTitle) roleTitle->SetActive(isPerson);
    if (monsterTitle) monsterTitle->SetActive(!isPerson);
    if (!isPerson) return headIcon->ShowRole(roleData.get());
    roleUILoader->SetRoleData(roleData);
    roleUILoader->PlayAni("act_idle", true);
}

void LotteryRoleView::OnReleaseClicked() {
    if (roleData) AskToConfirm("你确定要放逐该弟子?", this, [this, id = roleData->dwId] { OnReleaseConfirm(id); });
}

void LotteryRoleView::OnReleaseConfirm(int32_t roleId) {
    NetManager::Send(hero::NET_C2S_hero_remove{roleId});
    if (roleData && roleData->dwId == roleId) Close();
}

}  // namespace tyrsk
