#pragma once

#include <cstdint>
#include <unordered_map>

#include "engine/scene/Time.h"
#include "gameCore/world/entity/CompositeState.h"
#include "gameCore/world/player/CPlayerEntity.h"

namespace tyrsk {

/// Units, items or cells that an automation ignores for a while.
template <class Id>
class IgnoreList {
public:
    /// Ignores `id` for a while if the walk failed. `result` is the result of that walk.
    void GiveUp(Id id, LogicStateUpdateFlag result, float unreachableSeconds) {
        constexpr float kBlockedSeconds = 10;
        if (result == LogicStateUpdateFlag::invalidPath) until[id] = Time::Real() + unreachableSeconds;
        if (result == LogicStateUpdateFlag::collisioningTimeout) until[id] = Time::Real() + kBlockedSeconds;
    }
    void Clear() { until.clear(); }
    /// Removes the expired entries and returns the others.
    const std::unordered_map<Id, float>* RemoveExpired() {
        std::erase_if(until, [](const auto& entry) { return entry.second < Time::Real(); });
        return &until;
    }

private:
    std::unordered_map<Id, float> until;
};

/// A sub-state of one of the player's automations, with functions that several sub-states share.
class AutoWork : public CompositeState::Workable {
public:
    // Search budgets of the path finder: for goals nearby, and for goals at the other end of a map
    static constexpr int32_t kNearFindPathTimes = 64;
    static constexpr int32_t kFarFindPathTimes = 10000;
    /// How long an item or a cell that cannot be reached is ignored, in seconds.
    static constexpr float kUnreachableItemSeconds = 60;

    explicit AutoWork(CPlayerEntity* host) : host(host) {}

    bool IsCanInterruptedByHighPriorityState() override { return false; }
    void OnStop() override {}

    /// Starts or continues a walk. Call it once a frame. Returns `finished` within `areaRange` of the point.
    static LogicStateUpdateFlag WalkTo(CPlayerEntity& player, const Vec3& point, float areaRange,
                                       int32_t maxFindPathTimes);

protected:
    CPlayerEntity* const host;
};

/// Walks to `destination`, which the derived class sets.
class AutoWalk : public AutoWork {
public:
    AutoWalk(CPlayerEntity* host, float areaRange, int32_t maxFindPathTimes)
        : AutoWork(host), areaRange(areaRange), maxFindPathTimes(maxFindPathTimes) {}

    LogicStateUpdateFlag Update() override { return WalkTo(*host, destination, areaRange, maxFindPathTimes); }

protected:
    /// Sets the destination and starts to walk there. If the player is already there, ends the current walk.
    void SetOut(const Vec3& point);

    Vec3 destination{};
    const float areaRange;

private:
    const int32_t maxFindPathTimes;
};

/// Fights the current target with the normal attack and the skills that are enabled for automatic fights.
class AutoCombat : public AutoWork {
public:
    explicit AutoCombat(CPlayerEntity* host) : AutoWork(host) { skillCastParam.isAutoFightCast = true; }

    LogicStateUpdateFlag Update() override;

private:
    SkillCastParam skillCastParam;
};

/// Walks to the nearest loot and waits there until the loot is gone. The idle state picks it up.
class AutoFightPickItem : public AutoWork {
public:
    using AutoWork::AutoWork;

    bool Start() override;
    LogicStateUpdateFlag Update() override;
    void ClearIgnorePickItems() { ignorePickItems.Clear(); }

private:
    int64_t pickItemId = 0;
    bool hadRoom = true;  // whether the bag had room when the last loot was found
    IgnoreList<int64_t> ignorePickItems;
};

}  // namespace tyrsk
