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
    if (awaitedRoleId != 0) return SetControllActor(awaitedRoleId);
    if (playerActor || !Cache().GoToNewMapData() || !Cache().PlayerBaseRoleData() || GetUnit(Cache().playerRoleId())) {
        return false;
    }
    CreatePlayer()->InitPlayerRole(this, *Cache().PlayerRoleAttData(), *Cache().GoToNewMapData());
    unitsDic[playerActor->uid] = playerActor.Get();
    playerActor->SetOldLogicState();
    FollowPlayer();
    return true;
}

bool GameScene::SetControllActor(int32_t roleID) {
    const auto role = Cache().GetRoleData(roleID);
    if (!role || !Cache().GoToNewMapData() || !Cache().PlayerRoleAttData()) return false;

    const bool toChief = role->dwId == Cache().playerRoleId();
    if (playerActor && playerActor->IsChief() && !toChief) {
        ParkChief(role->dwId);
    } else if (playerActor && !playerActor->IsChief() && toChief) {
        EndControl();
    }
    // The server takes the awaited role for the steered one.
    const int32_t awaited = std::exchange(awaitedRoleId, 0);
    if (awaited != 0 && awaited != role->dwId) NetManager::Send(NET_C2S_ControlRoleEnd{.nRoleId = awaited});

    // Also the own role, on a map that was entered as another.
    if (!playerActor) {
        TakeOver(role->dwId);
        CreatePlayer()->InitPlayerRole(this, *role, *Cache().PlayerRoleAttData(), *Cache().GoToNewMapData());
        unitsDic[playerActor->uid] = playerActor.Get();
    }
    FollowPlayer();
    return true;
}

void GameScene::ParkChief(int32_t roleID) {
    playerActor->ReleaseControl();
    NetManager::Send(NET_C2S_ControlRoleStart{.nRoleId = roleID});
    lastPlayerActor = std::exchange(playerActor, nullptr);
}

void GameScene::EndControl() {
    playerActor->ReleaseControl();
    NetManager::Send(NET_C2S_ControlRoleEnd{.nRoleId = playerActor->uid});
    unitsDic.erase(playerActor->uid);
    playerActor->DestroySelf();
    playerActor = std::exchange(lastPlayerActor, nullptr);
    if (!playerActor) return;

    // Meanwhile the server may have taken the parked role out of view, and announced it again as a unit like any other.
    if (GetUnit(playerActor->uid) != playerActor.Get()) RemoveUnit(playerActor->uid);
    unitsDic[playerActor->uid] = playerActor.Get();
    playerActor->InitOperateRoleId();
}

/// The unit that has stood for the role makes way, and the player appears in its place.
void GameScene::TakeOver(int32_t roleID) {
    const CEntity* unit = GetUnit(roleID);
    if (!unit) return;
    if (const Vec3 position = unit->Position(); position != Vec3(0)) {
        NET_SIS_goto_new_map& order = *Cache().GoToNewMapData();
        order.pos0 = position.x;
        order.pos1 = position.y;
        order.pos2 = position.z;
    }
    RemoveUnit(roleID);
}

CPlayerEntity* GameScene::CreatePlayer() {
    playerActor = Node::Create({}, UnitListNode)->Add<CPlayerEntity>();
    return playerActor.Get();
}

void GameScene::FollowPlayer() {
    if (!LookAtPoint) return;
    LookAtPoint->SetLockTarget(playerActor->Trans);
    SetCameraLookAt(LookAtPoint->Trans);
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
