/*
 * Walks the player to the point of a treasure map and then requests the use of that map once. Init
 * sets the target and clears the flag `interceptRepeat`. Each unlocked OnUpdate drives two
 * sub-states, which read target and flag through a reference to the same AutoTreasure: one covers
 * the distance, the other sends the request at the point and sets the flag, which ends the hunt.
 */
#include "gameCore/world/player/auto/AutoTreasure.h"

#include "gameCore/data/GameItemGrid.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/world/player/auto/AutoWork.h"
#include "gameCore/world/scene/GameScene.h"

namespace tyrsk {
namespace {

constexpr float kDigRange = 0.5f;
constexpr int32_t kMapUsedOnOwnRole = -1;

/// Null when the treasure map is no longer in the bag, or when the player is on another map.
std::shared_ptr<GameItemGrid> UsableMap(const CPlayerEntity& player, const AutoTreasure& hunt) {
    return player.Scene->SceneMapId == hunt.mapId ? Cache<ItemRegion>().FindBagItem(hunt.treasureN64_serial) : nullptr;
}

class AutoUseTreasureMap : public AutoWork {
public:
    AutoUseTreasureMap(CPlayerEntity* host, AutoTreasure& autoTreasure) : AutoWork(host), autoTreasure(autoTreasure) {}

    bool Start() override {
        const auto slot = UsableMap(*host, autoTreasure);
        if (!slot || autoTreasure.interceptRepeat) return false;
        // Doubles as the range test: with any result but `finished`, the player is not yet within
        // kDigRange and this sub-state does not start.
        if (WalkTo(*host, autoTreasure.treasurePos, kDigRange, CPlayerEntity::kDefaultFindPathTimes) !=
            LogicStateUpdateFlag::finished) {
            return false;
        }
        host->StopWalking();
        autoTreasure.interceptRepeat = true;
        slot->RequestUseCommonItem(kMapUsedOnOwnRole, 1, true);
        return true;
    }

    LogicStateUpdateFlag Update() override { return LogicStateUpdateFlag::finished; }

private:
    AutoTreasure& autoTreasure;
};

class AutoTreasureMoveToArea : public AutoWalk {
public:
    AutoTreasureMoveToArea(CPlayerEntity* host, const AutoTreasure& autoTreasure)
        : AutoWalk(host, kDigRange, kFarFindPathTimes), autoTreasure(autoTreasure) {}

    bool Start() override {
        if (!UsableMap(*host, autoTreasure)) return false;
        SetOut(autoTreasure.treasurePos);
        return true;
    }

private:
    const AutoTreasure& autoTreasure;
};

}  // namespace

AutoTreasure::AutoTreasure(CPlayerEntity* host) {
    AddWorkState<AutoUseTreasureMap>(host, *this);
    AddWorkState<AutoTreasureMoveToArea>(host, *this);
}

void AutoTreasure::Init(int32_t mapid, int64_t serial, const Vec3& position) {
    mapId = mapid;
    treasureN64_serial = serial;
    treasurePos = position;
    interceptRepeat = false;
    // The walking sub-state copies its destination when it starts, so one left over from an
    // earlier hunt would go on to the old point.
    SetWorkState(nullptr);
}

LogicStateUpdateFlag AutoTreasure::OnUpdate(bool isLockState) {
    if (isLockState) return LogicStateUpdateFlag::none;
    UpdateWorkState();
    // Read after the sub-states have run, so the hunt ends in the same update that sent the
    // request.
    return interceptRepeat || !currentWorkState ? LogicStateUpdateFlag::finished : LogicStateUpdateFlag::none;
}

}  // namespace tyrsk
