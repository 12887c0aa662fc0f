#include "gameCore/character/death/DeadNotifyView.h"

#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "gameBase/net/NetManager.h"
#include "gameBase/net/ServerTime.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/RoleLevelUp.h"
#include "gameCore/character/death/DeathView.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/dialogs/Waitting.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameProtocal/tyrsk/RoleRecords.h"
#include "gameProtocal/tyrsk/UnitState.h"
#include "gameProtocal/tyrsk/dulm/Life.h"

namespace tyrsk {
namespace {

constexpr char kWaitRevival[] = "#revival";
/// After a rebirth request, the server should revive the leader within this time.
constexpr float kRebirthSeconds = 2;

/// Asks the leader's unit first, because a server may send his record without the state bits.
bool IsPlayerDead() {
    if (const CEntity* leader = GameScene::FindUnit(Cache<RoleRegion>().playerRoleId())) return leader->Dead();
    const auto role = Cache<RoleRegion>().PlayerBaseRoleData();
    return role && (role->dwState & Constants::ES_Dead);
}

/// Whether the leader is dead and a revival can help. After the end of a life, only a rebirth does.
bool NeedsRevival() {
    return IsPlayerDead() && !Cache<RoleRegion>().sDeadRecord;
}

std::string HowItHappened(const CEntity* killer) {
    const std::string time = ServerTime::Instance().GetLocalTime().ToString("HH:mm:ss");
    if (!killer) return Format("你已于[{0}]死亡,", time);
    if (killer->IsMonster()) return Format("你被<color=red>[{0}]</color>于[{1}]杀死了\n", killer->actorName, time);
    if (!killer->IsRoleActor()) return "";
    const auto* level = config::RoleLevelUp::Find(killer->level);
    return Format(
        "你被<color=red>[{0}]({1})</color>于[{2}]杀死了\n"
        "<link=ShowOtherRoleView-{3}><color=green><u>点击查看</u></color></link>\n",
        killer->actorName, level ? level->lvDes : "", time, killer->uid);
}

}  // namespace

COMPONENT(DeadNotifyView, GameView) {
    FIELD(contentText, goHomeBtn, sbSafeBtn, sbBtn);
    HANDLER(OnGoHomeReliveClicked, OnSBSafeReliveClicked, OnSBReliveClicked);
}

void DeadNotifyView::Open(const CEntity* killer, bool isNormalRelive, std::string_view appendInfo) {
    auto* view = GameUI::Loaded<DeadNotifyView>();
    if (!view || !IsPlayerDead()) return;
    if (NeedsRevival()) return view->InitShow(killer, isNormalRelive, appendInfo);
    // Keeps an open life record, because the player may have prepared the rebirth there.
    if (!GameUI::Opened<DeathView>()) DeathView::Show(*Cache<RoleRegion>().sDeadRecord);
}

void DeadNotifyView::OnReviveAnswered(bool isRefused) {
    Waitting::End(kWaitRevival);
    const bool reopens = isRefused && NeedsRevival();
    if (auto* view = GameUI::Loaded<DeadNotifyView>()) reopens ? view->GameView::Open() : view->Close();
}

void DeadNotifyView::OnRebirthRequested() {
    // While the leader is still alive, there is nothing to do: this window opens when the leader dies.
    if (auto* view = GameUI::Loaded<DeadNotifyView>(); view && IsPlayerDead()) RunRoutine(view, view->AwaitRebirth());
}

void DeadNotifyView::OnUpdate() {
    if (!NeedsRevival()) Close();
}

void DeadNotifyView::InitShow(const CEntity* killer, bool isNormalRelive, std::string_view appendInfo) {
    contentText->SetText(Format("{0}请回到安全区复活!{1}", HowItHappened(killer), appendInfo));
    goHomeBtn->SetActive(isNormalRelive);
    sbSafeBtn->SetActive(!isNormalRelive);
    sbBtn->SetActive(!isNormalRelive);
    GameView::Open();
    SetTop();
}

void DeadNotifyView::OnGoHomeReliveClicked() {
    Revive(NET_SIC_role_revive::ERRT_ReturnCity);
}

void DeadNotifyView::OnSBSafeReliveClicked() {
    Revive(NET_SIC_role_revive::ERRT_SBKSafe);
}

void DeadNotifyView::OnSBReliveClicked() {
    Revive(NET_SIC_role_revive::ERRT_SBK);
}

void DeadNotifyView::Revive(int32_t eType) {
    NetManager::Send(NET_SIC_role_revive{.eType = eType});
    Close();
    RunRoutine(this, AwaitLife());
}

/// Shows a waiting sign until the reply arrives, or until the leader no longer needs a revival. The server may revive
/// him without a reply, for example on another map, or his life may end.
Routine DeadNotifyView::AwaitLife() {
    Waitting::ForAnswer(kWaitRevival, {this, [] { OnReviveAnswered(true); }});
    co_await Until([] { return !NeedsRevival(); });
    Waitting::End(kWaitRevival);
}

Routine DeadNotifyView::AwaitRebirth() {
    co_await Seconds(kRebirthSeconds);
    if (!NeedsRevival() || IsOpened() || Waitting::IsPending(kWaitRevival)) co_return;
    // While a disciple is controlled, do not open the notice. It opens when the player returns to the dead leader.
    const CPlayerEntity* player = GameScene::CurrentPlayer();
    if (player && player->IsChief()) InitShow(nullptr, true, {});
}

}  // namespace tyrsk
