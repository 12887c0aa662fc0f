#include "gameCore/world/scene/GameScene.h"

#include <ranges>

#include "Zevrin.CoreModule/Logger.h"
#include "Zevrin.CoreModule/Strings.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "gameBase/HotFix.h"
#include "gameBase/net/NetManager.h"
#include "gameBase/tools/SceneInstance.h"
#include "gameConfigs/tables/SkillTmpl.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/world/entity/effects/GameEffectManager.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/player/auto/AutoNavigate.h"
#include "gameCore/world/player/numbers/BattleNumManager.h"
#include "gameCore/world/player/states/PlayerMoveTo.h"
#include "gameCore/world/scene/areas/GameRedSafeAreaShow.h"
#include "gameCore/world/scene/loot/GameLootList.h"
#include "gameProtocal/tyrsk/Combat.h"
#include "gameProtocal/tyrsk/CrossServer.h"
#include "gameProtocal/tyrsk/map/Map.h"

namespace tyrsk {
namespace {

/// Whether the player crosses this exit without using it. Returns false if the exit is the goal of an AutoNavigate
/// journey, or of a walk without automation. Other exits are ignored during automation, during a walk that
/// WalkToChosenPoint has started, and by a role that already stood on the exit when the player took control of it.
bool IsJustPassing(const CPlayerEntity& player, const GameMapConnect& connect) {
    const auto isGoal = [&](const Vec3& point) { return connect.areaRect.Contains({point.x, point.z}); };
    if (const LogicState* automation = player.CurrentLogicState()) {
        const auto* journey = dynamic_cast<const AutoNavigate*>(automation);
        return !journey || !isGoal(journey->targetPos);
    }
    const auto* walk = dynamic_cast<const PlayerMoveTo*>(player.State());
    if (walk && isGoal(walk->TargetPosition())) return false;
    return connect.ignoredUntilLeft || (walk && walk->crossesExits);
}

}  // namespace

GameScene::GameScene() = default;
GameScene::~GameScene() = default;

GameScene* GameScene::Current() {
    return SceneInstance<GameScene>::Get();
}

CPlayerEntity* GameScene::CurrentPlayer() {
    const GameScene* scene = Current();
    return scene ? scene->playerActor.Get() : nullptr;
}

CEntity* GameScene::FindUnit(int32_t unitId) {
    const GameScene* scene = Current();
    return scene ? scene->GetUnit(unitId) : nullptr;
}

void GameScene::OnCreate() {
    if (Current()) Logger::Error("GameScene 应该只有一个实例!");
    UnitListNode = GetNode();
    LootList = Node::Create("LootList")->Add<GameLootList>();
    SceneInstance<GameScene>::Set(this);
}

void GameScene::OnStart() {
    if (const auto ui = GameUI::Instance()) ui->RefreshAutoFightStateShow();
    const auto hotFix = HotFix::Current();
    if (!hotFix) return;
    invokeHotFixOnGameSceneUpdatedMethod = hotFix->GetMainMethodWithoutParam("OnGameSceneUpdated");
    if (!invokeHotFixOnGameSceneUpdatedMethod.HasValue()) invokeHotFixOnGameSceneUpdatedInterval = -1;
}

void GameScene::OnDisable() {
    if (const auto ui = GameUI::Instance()) ui->BeforeGameSceneChanged(crossSceneType);
}

void GameScene::OnDestroy() {
    if (Current() == this) SceneInstance<GameScene>::Set(nullptr);
    if (const auto numbers = BattleNumManager::Instance()) numbers->Clear();
    if (GameEffectManager* effects = GameEffectManager::TryInstance()) effects->Clear();
}

void GameScene::AddMapConnect(const map::NET_S2C_sync_map_trigger& msg) {
    for (const auto& record : msg.sInfo | std::views::reverse) connectList.emplace_back(record, SceneMapId);
}

void GameScene::TryTriggerMapConnect() {
    if (!playerActor) return;
    const Vec3 place = playerActor->Position();
    for (GameMapConnect& connect : connectList | std::views::reverse) {
        connect.ignoredUntilLeft &= connect.areaRect.Contains({place.x, place.z});
        if (!IsJustPassing(*playerActor, connect) && connect.TestCollision(place, Time::Delta())) return;
    }
}

void GameScene::AddRedSafeArea(const map::NET_S2C_tvt_map_center_pos& msg) {
    if (!std::isfinite(msg.fPosX + msg.fPosZ + msg.fRadius + msg.fSpeed + msg.fMinRadius)) {
        return Logger::Error("A safe circle has a measure that is no number");
    }
    if (!redSafeAreaShow) redSafeAreaShow = GameRedSafeAreaShow::Create(SceneArea);
    redSafeAreaList.push_back(RedSafeArea::Create(msg));
}

void GameScene::AddBullet(const NET_S2C_Skill_Bullet& msg) {
    const auto* skill = config::SkillTmpl::Find(msg.dwSkillID);
    if (!skill) return;
    GameEffectManager& effects = GameEffectManager::Instance();
    if (msg.dwUnitID == 0) {
        effects.PlayTimedMotionBallistic(msg.dwID, skill->ballisticId, {msg.vPos0, 0, msg.vPos2},
                                         {msg.vDestPos0, msg.vDestPos1, msg.vDestPos2}, float(msg.time) * 0.001f);
    } else {
        effects.PlayBallistic(msg.dwID, skill->ballisticId, GetUnit(msg.dwOwnerID), GetUnit(msg.dwUnitID));
    }
}

void GameScene::RemoveBullet(int32_t dwID) {
    GameEffectManager::Instance().StopBallistic(dwID);
}

void GameScene::SendGotoCrossServMap(std::string_view param, std::string_view) {
    if (const auto joinType = TryParseInt(param)) NetManager::Send(NET_C2S_can_connect{.nJoinType = *joinType});
}

}  // namespace tyrsk
