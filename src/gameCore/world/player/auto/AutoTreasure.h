#pragma once

#include <cstdint>

#include "engine/scene/Math.h"
#include "gameBase/Prelude.h"
#include "gameCore/world/player/auto/CarriedState.h"

namespace tyrsk {

class CPlayerEntity;

/// Walks the player to the point that a treasure map names, and uses the map there.
class AutoTreasure : public CarriedState {
public:
    explicit AutoTreasure(CPlayerEntity* host);
    void Init(int32_t mapid, int64_t serial, const Vec3& position);
    /// Ends once the map has been used, or has left the bag.
    LogicStateUpdateFlag OnUpdate(bool isLockState) override;

    int32_t mapId = 0;
    Vec3 treasurePos{};
    int64_t treasureN64_serial = 0;
    /// This hunt has asked for its item's use.
    bool interceptRepeat = false;
};

}  // namespace tyrsk
