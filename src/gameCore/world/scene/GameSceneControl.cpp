// Which role of the family the player steers.
#include <utility>

#include "gameBase/net/NetManager.h"
#include "gameCore/character/head/PlayerHeadPanel.h"
#include "gameCore/data/regions/MapOrderRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/player/hud/SkillPanel.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameCore/world/scene/VisualFieldEntity.h"
#include "gameCore/world/scene/cameras/SVRCamera.h"
#include "gameProtocal/tyrsk/OwnRole.h"
#include "gameProtocal/tyrsk/Scene.h"

namespace tyrsk {

void GameScene::TryAddPlayerActor() {
    if (playerActor && playerActor->uid == Cache<RoleRegion>().ResolveRoleId(reportedRoleId)) return;
    // The record of a disciple may still come, or she may have left the family since the order was given.
    if (!Steer(reportedRoleId) && !playerActor) Steer(0);
}

bool GameScene::SetControllActor(int32_t roleID) {
    if (!Steer(roleID)) return false;
    const int32_t leader = Cache<RoleRegion>().playerRoleId(), steered = playerActor->uid;
    const int32_t before = Cache<RoleRegion>().ResolveRoleId(std::exchange(reportedRoleId, steered));
    if (before != steered && before != leader) NetManager::Send(NET_C2S_ControlRoleEnd{.nRoleId = before});
    if (before != steered && steered != leader) NetManager::Send(NET_C2S_ControlRoleStart{.nRoleId = steered});
    return true;
}

/// Where 0 is the leader.
bool GameScene::Steer(int32_t roleId) {
    const auto role = Cache<RoleRegion>().GetRoleData(roleId);
    if (!role || !Cache<MapOrderRegion>().GoToNewMapData() || !Cache<RoleRegion>().PlayerRoleAttData()) return false;
    if (!playerActor || playerActor->uid != role->dwId) {
        if (playerActor) LeavePlayerActor();
        const bool isParked = lastPlayerActor && lastPlayerActor->uid == role->dwId;
        playerActor = isParked ? std::exchange(lastPlayerActor, nullptr) : &AddOwnUnit(*role);
        playerActor->TakeControl();
        playerActor->SetOldLogicState();
        for (GameMapConnect& connect : connectList) connect.awaitsStep = true;
    }
    FollowPlayer();
    return true;
}

/// The leader stays, parked. A disciple's unit makes way for the one that the server then announces.
void GameScene::LeavePlayerActor() {
    playerActor->ReleaseControl();
    const Ref<CPlayerEntity> left = std::exchange(playerActor, nullptr);
    if (left->IsChief()) {
        lastPlayerActor = left;
        return;
    }
    RememberPlace(left->Position());  // it may be steered again before the server has announced it
    unitsDic.erase(left->uid);
    left->DestroySelf();
}

/// For the leader, or for a disciple who is about to be steered. The unit that has stood for the role makes way.
CPlayerEntity& GameScene::AddOwnUnit(const BaseRoleSync& role) {
    EntityData known;  // a disciple's name colour and titles are in no record
    if (const CEntity* unit = GetUnit(role.dwId)) {
        known = *unit;
        RememberPlace(unit->Position());
        RemoveUnit(role.dwId);
    }
    auto& own = *Node::Create({}, UnitListNode)->Add<CPlayerEntity>();
    own.n64RoleState = known.n64RoleState;
    own.pkValue = known.pkValue;
    own.tittleId = known.tittleId;
    own.tittleId1 = known.tittleId1;
    own.tittleId2 = known.tittleId2;
    own.InitPlayerRole(this, role, *Cache<RoleRegion>().PlayerRoleAttData(), *Cache<MapOrderRegion>().GoToNewMapData());
    unitsDic[role.dwId] = &own;
    for (const auto& [id, unit] : unitsDic) {
        if (unit && unit->monsterHost == role.dwId) own.petList.push_back(unit);
    }
    return own;
}

/// A role that is taken over appears where the map's order says, unless the order for the next map has already come.
void GameScene::RememberPlace(const Vec3& position) {
    NET_SIS_goto_new_map& order = *Cache<MapOrderRegion>().GoToNewMapData();
    if (position == Vec3(0) || order.dwMapID != Current()->SceneMapId) return;
    order.pos0 = position.x;
    order.pos1 = position.y;
    order.pos2 = position.z;
}

/// While the map loads there is no look-at point yet, but the HUD may still show another role.
void GameScene::FollowPlayer() {
    if (LookAtPoint) {
        LookAtPoint->SetLockTarget(playerActor->Trans);
        SetCameraLookAt(LookAtPoint->Trans);
    }
    if (const auto ui = GameUI::Instance()) {
        if (ui->playerHeadPanel) ui->playerHeadPanel->RefreshUI();
        ui->RefreshAutoFightStateShow();
        ui->ShowQuitControllButton(!playerActor->IsChief());
    }
    if (const auto skills = SkillPanel::Current()) skills->RefreshPanel(playerActor->uid);
}

void GameScene::OnPlayActorTransport(const NET_SIS_goto_new_map& order) {
    if (playerActor) playerActor->InitPositionRotation(order);
}

void GameScene::SetCameraLookAt(Node* target) {
    SceneCamera->InitTarget(target);
}

}  // namespace tyrsk
