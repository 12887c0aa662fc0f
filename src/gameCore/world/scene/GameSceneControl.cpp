// Which role of the family the player steers.
#include <utility>

#include "gameBase/net/NetManager.h"
#include "gameCore/character/head/PlayerHeadPanel.h"
#include "gameCore/data/DataCache.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/player/hud/SkillPanel.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameCore/world/scene/VisualFieldEntity.h"
#include "gameCore/world/scene/cameras/SVRCamera.h"
#include "gameProtocal/tyrsk/OwnRole.h"
#include "gameProtocal/tyrsk/Scene.h"

namespace tyrsk {

bool GameScene::TryAddPlayerActor() {
    return !playerActor && SetControllActor(awaitedRoleId);  // 0 is the player's own role
}

bool GameScene::SetControllActor(int32_t roleID) {
    const auto role = Cache().GetRoleData(roleID);
    if (!role || !Cache().GoToNewMapData() || !Cache().PlayerRoleAttData()) return false;

    if (playerActor && playerActor->uid != role->dwId) {
        if (!playerActor->IsChief()) EndControl();
        if (role->dwId != Cache().playerRoleId()) {
            ParkChief(role->dwId);
        } else if ((playerActor = std::exchange(lastPlayerActor, nullptr))) {
            playerActor->TakeControl(*role, *Cache().PlayerRoleAttData());
        }
    }
    // The server takes the awaited role for the steered one.
    const int32_t awaited = std::exchange(awaitedRoleId, 0);
    if (awaited != 0 && awaited != role->dwId) NetManager::Send(NET_C2S_ControlRoleEnd{.nRoleId = awaited});

    if (!playerActor) TakeOver(*role);
    FollowPlayer();
    return true;
}

/// For another role; he may be parked already.
void GameScene::ParkChief(int32_t roleID) {
    if (playerActor) {
        playerActor->ReleaseControl();
        lastPlayerActor = std::exchange(playerActor, nullptr);
    }
    NetManager::Send(NET_C2S_ControlRoleStart{.nRoleId = roleID});
}

/// The disciple's unit makes way for the one that the server then announces.
void GameScene::EndControl() {
    playerActor->ReleaseControl();
    NetManager::Send(NET_C2S_ControlRoleEnd{.nRoleId = playerActor->uid});
    RememberPlace(playerActor->Position());  // it may be steered again before the server has announced it
    unitsDic.erase(playerActor->uid);
    std::exchange(playerActor, nullptr)->DestroySelf();
}

/// Makes the player's unit, also for the own role on a map that was entered as another. The unit that has stood for the
/// role makes way.
void GameScene::TakeOver(const BaseRoleSync& role) {
    EntityData known;  // a disciple's name colour and titles are in no record
    if (const CEntity* unit = GetUnit(role.dwId)) {
        known = *unit;
        RememberPlace(unit->Position());
        RemoveUnit(role.dwId);
    }
    playerActor = Node::Create({}, UnitListNode)->Add<CPlayerEntity>();
    playerActor->n64RoleState = known.n64RoleState;
    playerActor->pkValue = known.pkValue;
    playerActor->tittleId = known.tittleId;
    playerActor->tittleId1 = known.tittleId1;
    playerActor->tittleId2 = known.tittleId2;
    playerActor->InitPlayerRole(this, role, *Cache().PlayerRoleAttData(), *Cache().GoToNewMapData());
    unitsDic[role.dwId] = playerActor.Get();
    for (const auto& [id, unit] : unitsDic) {
        if (unit && unit->monsterHost == role.dwId) playerActor->petList.push_back(unit);
    }
    playerActor->SetOldLogicState();
}

/// A role that is taken over appears where the map's order says, unless the order for the next map has already come.
void GameScene::RememberPlace(const Vec3& position) {
    NET_SIS_goto_new_map& order = *Cache().GoToNewMapData();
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
