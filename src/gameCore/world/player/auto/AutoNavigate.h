#pragma once

#include <cstdint>

#include "engine/scene/Math.h"
#include "gameBase/Prelude.h"
#include "gameCore/world/player/auto/CarriedState.h"

namespace tyrsk {

class CPlayerEntity;

/// Brings the player to a point on any map: first to the map by posthouse, then to the point on foot.
class AutoNavigate : public CarriedState {
public:
    explicit AutoNavigate(CPlayerEntity* host);
    void Init(int32_t mapid, const Vec3& position);
    /// Ends on arrival. Otherwise the player would set out for the same goal again if this map were loaded again.
    LogicStateUpdateFlag OnUpdate(bool isLockState) override;

    int32_t mapId = 0;
    Vec3 targetPos{};
    bool hasArrived = false;
};

}  // namespace tyrsk
