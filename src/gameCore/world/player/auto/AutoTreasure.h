#pragma once

#include <cstdint>

#include "engine/scene/Math.h"
#include "gameBase/Prelude.h"
#include "gameCore/world/player/auto/CarriedState.h"

namespace tyrsk {

class CPlayerEntity;

/// Walks the player to the point that a treasure map shows, and uses the treasure map there.
class AutoTreasure : public CarriedState {
public:
    explicit AutoTreasure(CPlayerEntity* host);
    void Init(int32_t mapid, int64_t serial, const Vec3& position);
    /// Ends when it has requested to use the treasure map, or when no sub-state can run.
    LogicStateUpdateFlag OnUpdate(bool isLockState) override;

    int32_t mapId = 0;
    Vec3 treasurePos{};
    int64_t treasureN64_serial = 0;
    /// Whether this hunt has already requested to use the treasure map.
    bool interceptRepeat = false;
};

}  // namespace tyrsk
