#pragma once

#include <cstdint>
#include <unordered_map>

#include "engine/scene/Time.h"
#include "gameCore/world/entity/CompositeState.h"
#include "gameCore/world/player/CPlayerEntity.h"

namespace tyrsk {

/// Units or items that an automation passes over for a while.
template <class Id>
class IgnoreList {
public:
    /// Takes the result of a walk. Only what it could not reach is passed over from now on.
    void GiveUp(Id id, LogicStateUpdateFlag result, float unreachableSeconds) {
        constexpr float kBlockedSeconds = 10;
        if (result == LogicStateUpdateFlag::invalidPath) until[id] = Time::Real() + unreachableSeconds;
        if (result == LogicStateUpdateFlag::collisioningTimeout) until[id] = Time::Real() + kBlockedSeconds;
    }
    void Clear() { until.clear(); }
    /// Drops the entries whose time is up, and gives the rest.
    const std::unordered_map<Id, float>* RemoveExpired() {
        std::erase_if(until, [](const auto& entry) { return entry.second < Time::Real(); });
        return &until;
    }

private:
    std::unordered_map<Id, float> until;
};

/// A sub-state of one of the player's automations, with the steps that several of them take.
class AutoWork : public CompositeState::Workable {
public:
    // Budgets of the path search: for what is in sight, and for the other end of a map
    static constexpr int32_t kNearFindPathTimes = 64;
    static constexpr int32_t kFarFindPathTimes = 10000;
    /// For how long loot, or what is to be gathered, is passed over when no way leads there.
    static constexpr float kUnreachableItemSeconds = 60;

    explicit AutoWork(CPlayerEntity* host) : host(host) {}

    bool IsCanInterruptedByHighPriorityState() override { return false; }
    void OnStop() override {}

    /// One frame of a walk, which is `finished` within `areaRange` of the point.
    static LogicStateUpdateFlag WalkTo(CPlayerEntity& player, const Vec3& point, float areaRange,
                                       int32_t maxFindPathTimes);

protected:
    CPlayerEntity* const host;
};

/// Walks to the place that Start has chosen.
class AutoWalk : public AutoWork {
public:
    AutoWalk(CPlayerEntity* host, float areaRange, int32_t maxFindPathTimes)
        : AutoWork(host), areaRange(areaRange), maxFindPathTimes(maxFindPathTimes) {}

    LogicStateUpdateFlag Update() override { return WalkTo(*host, destination, areaRange, maxFindPathTimes); }

protected:
    /// Sets the destination, and sets out at once, or stays when the player is there.
    void SetOut(const Vec3& point);

    Vec3 destination{};
    const float areaRange;

private:
    const int32_t maxFindPathTimes;
};

/// Fights the target that Start has chosen, with the skills that are switched on for it.
class AutoCombat : public AutoWork {
public:
    explicit AutoCombat(CPlayerEntity* host) : AutoWork(host) { skillCastParam.isAutoFightCast = true; }

    LogicStateUpdateFlag Update() override;

private:
    SkillCastParam skillCastParam;
};

/// Walks to the nearest loot and waits there until it has gone: the idle state does the picking up.
class AutoFightPickItem : public AutoWork {
public:
    using AutoWork::AutoWork;

    bool Start() override;
    LogicStateUpdateFlag Update() override;
    void ClearIgnorePickItems() { ignorePickItems.Clear(); }

private:
    int64_t pickItemId = 0;
    bool hadRoom = true;  // in the bag, when something last lay about
    IgnoreList<int64_t> ignorePickItems;
};

}  // namespace tyrsk
