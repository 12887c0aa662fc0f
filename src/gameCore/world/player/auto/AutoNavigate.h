#pragma once

#include <cstdint>

#include "engine/scene/Math.h"
#include "gameBase/Prelude.h"
#include "gameCore/world/player/auto/CarriedState.h"

namespace tyrsk {

class CPlayerEntity;

/// Takes the player to a point of any map: by posthouse to the map, then on foot.
class AutoNavigate : public CarriedState {
public:
    explicit AutoNavigate(CPlayerEntity* host);
    void Init(int32_t mapid, const Vec3& position);
    /// Ends on arrival, or the next change of map would set out for the goal again.
    LogicStateUpdateFlag OnUpdate(bool isLockState) override;

    int32_t mapId = 0;
    Vec3 targetPos{};
    bool hasArrived = false;
};

}  // namespace tyrsk
