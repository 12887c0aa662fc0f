// Queries about the map for the controls, the automation and the windows.
#include <algorithm>
#include <array>
#include <limits>
#include <ranges>

#include "Zevrin.CoreModule/Numeric.h"
#include "engine/render/Collider.h"
#include "engine/render/Physics.h"
#include "gameBase/net/ServerTime.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/StringConfig.h"
#include "gameConfigs/tables/MonsterTmpl.h"
#include "gameConfigs/tables/SceneTmpl.h"
#include "gameCore/data/TeamInvitationRoleData.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/player/auto/LootFilter.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameCore/world/scene/LayerHelper.h"
#include "gameCore/world/scene/loot/GameLootList.h"
#include "gameCore/world/scene/tilemap/GameTilemap.h"

namespace tyrsk {
namespace {

constexpr int32_t kPosthousesPerMap = 1000;
constexpr int32_t kRingsPerDistance = 100;
constexpr size_t kMaxNearColliders = 256;
constexpr int32_t kUsesOfAVisit = 10;

}  // namespace

bool GameScene::RefusesUse() {
    const GameScene* scene = Current();
    if (!scene || scene->SceneTmpl->unusable != 1) return false;
    Tip::Show(StringConfig::GetValue("SceneUnusableTip"));
    return true;
}

bool GameScene::IsInHomeScene() const {
    return SceneTmpl->SceneType == Constants::kSceneTypeHome;
}

bool GameScene::ContainsPosthouse(int32_t posthouseId) const {
    return posthouseId / kPosthousesPerMap == SceneMapId;
}

bool GameScene::IsBlock(GridCoord grid) const {
    return TileMap && (TileMap->GetIsDynamicBlock(grid) || TileMap->GetBlockValueByGridCoord(grid));
}

bool GameScene::SamplePosition(const Vec3& position, Vec3& hit, float distance) const {
    if (!TileMap) {
        hit = position;
        return false;
    }
    const GridCoord start = TileMap->GetGridCoord(position);
    GridCoord free;
    if (!TileMap->SamplePosition(start, ToInt(distance) * kRingsPerDistance, free)) {
        hit = Vec3(0);
        return false;
    }
    hit = free == start ? position : TileMap->GetGridCenterPositionByGridCoord(free) * Vec3(1, 0, 1);
    return true;
}

Vec3 GameScene::ModifyGroundPosition(float x, float z, float maxDistance) const {
    Vec3 hit{};
    return SamplePosition({x, 0, z}, hit, maxDistance) ? hit : Vec3(x, 0, z);
}

void GameScene::ModifyGroundPositions(std::vector<Vec3>& points, float maxDistance) const {
    size_t kept = 0;
    for (const Vec3& point : points) {
        if (Vec3 hit{}; SamplePosition(point, hit, maxDistance)) points[kept++] = hit;
    }
    points.resize(kept);
}

CEntity* GameScene::GetNearNpc(const Vec3& p, float areaRange) const {
    for (const auto& npc : npcUnits | std::views::reverse) {
        if (npc && glm::distance(npc->Position(), p) < areaRange) return npc.Get();
    }
    return nullptr;
}

CEntity* GameScene::GetNearMonster(const Vec3& p, float areaRange) const {
    std::array<Collider*, kMaxNearColliders> bodies;
    const size_t count =
        Physics::OverlapSphere(p, GAMECFG::Instance().autoLockTargetArea, LayerHelper::unitLayerMask, bodies);
    for (const Collider* body : std::span(bodies).first(count)) {
        CEntity* unit = body->GetNode()->FindInParents<CEntity>();
        if (!unit || !unit->monsterTmpl || unit->monsterTmpl->bindingSkill == 0) continue;
        if (glm::distance(unit->Position(), p) < areaRange) return unit;
    }
    return nullptr;
}

GameLootItem* GameScene::GetNearestPickableItem(CPlayerEntity* player, float range,
                                                const std::unordered_map<int64_t, float>* ignoreItems,
                                                bool containsOtherBelongItem) const {
    const DateTime now = ServerTime::Instance().GetUtcTime();
    GameLootItem* nearest = nullptr;
    float nearestSqr = std::numeric_limits<float>::infinity();
    for (const auto& [serial, item] : LootList->lootsDic) {
        if (ignoreItems && ignoreItems->contains(serial)) continue;
        if (IsFilteredOut(*player, item->tmplID)) continue;
        if (!item->IsBelongToPlayer() && !(containsOtherBelongItem && now > item->pickUpTime)) continue;
        const float sqr = player->GetSqrMagnitudeToLootItem(item.Get());
        if (sqr <= range * range && sqr < nearestSqr) {
            nearest = item.Get();
            nearestSqr = sqr;
        }
    }
    return nearest;
}

void GameScene::GetTeamInvitationRoleData(std::vector<TeamInvitationRoleData>& list) const {
    for (const auto& [uid, unit] : unitsDic) {
        if (unit && unit->IsOtherPlayer()) list.push_back({uid, unit->level, unit->prof});
    }
}

bool GameScene::RandomNextFindMonsterPosition(const Vec3& point, float range, Vec3& position) {
    std::vector<FindMonsterPosition*> leastUsed;
    for (FindMonsterPosition& place : findMonsterPosition) {
        const Vec3 way = place.position - point;
        if (!(glm::dot(way, way) <= range * range)) continue;
        if (!leastUsed.empty() && place.useTimes < leastUsed[0]->useTimes) leastUsed.clear();
        if (leastUsed.empty() || place.useTimes == leastUsed[0]->useTimes) leastUsed.push_back(&place);
    }
    position = Vec3(0);
    if (leastUsed.empty()) return false;
    FindMonsterPosition& chosen = *leastUsed[random.Next(int32_t(leastUsed.size()))];
    ++chosen.useTimes;
    position = chosen.position;
    return true;
}

void GameScene::AddFindMonsterPositionUseTimes(const Vec3& point) {
    const auto place = std::ranges::find(findMonsterPosition, point, &FindMonsterPosition::position);
    if (place != findMonsterPosition.end()) place->useTimes += kUsesOfAVisit;
}

}  // namespace tyrsk
