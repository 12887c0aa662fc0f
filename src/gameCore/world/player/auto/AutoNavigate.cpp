#include "gameCore/world/player/auto/AutoNavigate.h"

#include "Zevrin.CoreModule/Logger.h"
#include "gameConfigs/tables/SceneTmpl.h"
#include "gameCore/world/player/auto/AutoWork.h"
#include "gameCore/world/scene/GameScene.h"

namespace tyrsk {
namespace {

constexpr float kDestinationRange = 1;

/// Requests the teleport to the other map once, and waits. The teleport also ends this state, because the player gets a
/// new unit on the new map.
class AutoNavigateToMap : public AutoWork {
public:
    AutoNavigateToMap(CPlayerEntity* host, const AutoNavigate& autoNavigate)
        : AutoWork(host), autoNavigate(autoNavigate) {}

    bool Start() override {
        if (host->Scene->SceneMapId == autoNavigate.mapId) return false;
        if (const auto* map = config::SceneTmpl::Find(autoNavigate.mapId)) {
            host->StopWalking();
            host->TryRequestPosthouseTeleport(0, map->postId);
        } else {
            Logger::Error("can't find SceneTmpl[{0}]", autoNavigate.mapId);
        }
        return true;
    }

    LogicStateUpdateFlag Update() override {
        const bool arrived = host->GoToMap(autoNavigate.mapId) == CPlayerEntity::GoToRangeError::successed;
        return arrived ? LogicStateUpdateFlag::finished : LogicStateUpdateFlag::none;
    }

private:
    const AutoNavigate& autoNavigate;
};

class AutoNavigateMoveToArea : public AutoWalk {
public:
    AutoNavigateMoveToArea(CPlayerEntity* host, AutoNavigate& autoNavigate)
        : AutoWalk(host, kDestinationRange, kFarFindPathTimes), autoNavigate(autoNavigate) {}

    bool Start() override {
        if (host->Scene->SceneMapId != autoNavigate.mapId) return false;
        SetOut(FreeGoal());
        return true;
    }

    // Checks the goal in every frame. A unit that blocks the goal, such as a formation, is announced only after the map
    // has loaded.
    LogicStateUpdateFlag Update() override {
        if (FreeGoal() != destination) SetOut(FreeGoal());
        const LogicStateUpdateFlag result = AutoWalk::Update();
        autoNavigate.hasArrived = result == LogicStateUpdateFlag::finished;
        return result;
    }

private:
    Vec3 FreeGoal() const {
        return host->Scene->ModifyGroundPosition(autoNavigate.targetPos.x, autoNavigate.targetPos.z);
    }

    AutoNavigate& autoNavigate;
};

}  // namespace

AutoNavigate::AutoNavigate(CPlayerEntity* host) {
    AddWorkState<AutoNavigateToMap>(host, *this);
    AddWorkState<AutoNavigateMoveToArea>(host, *this);
}

void AutoNavigate::Init(int32_t mapid, const Vec3& position) {
    mapId = mapid;
    targetPos = position;
    hasArrived = false;
    SetWorkState(nullptr);
}

LogicStateUpdateFlag AutoNavigate::OnUpdate(bool isLockState) {
    CarriedState::OnUpdate(isLockState);
    return hasArrived ? LogicStateUpdateFlag::finished : LogicStateUpdateFlag::none;
}

}  // namespace tyrsk
