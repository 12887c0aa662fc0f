#include "gameCore/world/player/auto/AutoWork.h"

#include "gameConfigs/GAMECFG.h"
#include "gameCore/data/Route.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameCore/world/scene/loot/GameLootList.h"

namespace tyrsk {
namespace {

using Flag = LogicStateUpdateFlag;
using Range = CPlayerEntity::GoToRangeError;

// After being blocked for this many seconds, the player gives up the walk.
constexpr float kWalkCollisionTimeout = 3;
constexpr float kChaseCollisionTimeout = 2;

constexpr float kLootRange = 0.1f;

Flag FlagOf(Range result) {
    switch (result) {
        case Range::successed: return Flag::finished;
        case Range::targetPathInvalid: return Flag::invalidPath;
        case Range::collisioningTimeout: return Flag::collisioningTimeout;
        default: return Flag::none;
    }
}

bool HasRoomForLoot() {
    return Cache<RoleRegion>().currentBagWeight() < Cache<RoleRegion>().maxBagWeight() &&
           Cache<ItemRegion>().GetCurrentItemsContainerSpace(Constants::EICT_Bag) >=
               GAMECFG::Instance().autoFightPickBagReserve;
}

}  // namespace

Flag AutoWork::WalkTo(CPlayerEntity& player, const Vec3& point, float areaRange, int32_t maxFindPathTimes) {
    return FlagOf(player.GoToPointRange(point, areaRange, kWalkCollisionTimeout, maxFindPathTimes));
}

void AutoWalk::SetOut(const Vec3& point) {
    destination = point;
    // Does not start a walk that would end at once: it would still report a stop to the server, in every frame.
    const Vec3 way = host->GetDistanceTo(point);
    if (glm::length(Vec2(way.x, way.z)) > areaRange) {
        host->TryStartMoveTo(point, areaRange);
    } else {
        host->StopWalking();  // an earlier walk may lead past the goal
    }
}

Flag AutoCombat::Update() {
    // Also ends when the target is an NPC or a role that the PK rules protect, because no attack on it could be
    // prepared.
    const CEntity* target = host->currentTarget();
    if (!host->IsCanbeEnemyTarget(target)) return Flag::finished;

    const config::SkillTmpl* skill = host->SelectAutoFightSkill(skillCastParam);
    if (!skill) return Flag::none;
    const Range result = host->GoToSkillCastRange(skill, target, kChaseCollisionTimeout, kNearFindPathTimes);
    if (result != Range::successed) return FlagOf(result);
    if (host->gcd <= 0) host->RequestCast(skill, skillCastParam);
    return Flag::none;
}

bool AutoFightPickItem::Start() {
    const GAMECFG& cfg = GAMECFG::Instance();
    if (cfg.enableAutoFightPick <= 0) return false;
    const GameLootItem* item =
        host->Scene->GetNearestPickableItem(host, static_cast<float>(cfg.autoFightPickItemRange),
                                            ignorePickItems.RemoveExpired(), cfg.autoFightCanPickOtherBelongItem);
    if (!item) return false;
    pickItemId = item->n64_serial;
    const bool hasRoom = HasRoomForLoot();
    if (std::exchange(hadRoom, hasRoom) && !hasRoom) routes::ShowRecord("背包空位或负重不足，暂停自动拾取。");
    return hasRoom;
}

Flag AutoFightPickItem::Update() {
    const GameLootItem* item = host->Scene->LootList->GetLootItem(pickItemId);
    if (!item) return Flag::finished;
    const Flag result = WalkTo(*host, item->gridCenterPosition, kLootRange, kNearFindPathTimes);
    ignorePickItems.GiveUp(pickItemId, result, kUnreachableItemSeconds);
    return result == Flag::finished ? Flag::none : result;
}

}  // namespace tyrsk
