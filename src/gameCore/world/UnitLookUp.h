#pragma once

#include <cstdint>

#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/scene/GameScene.h"

namespace tyrsk::routes {

// Functions that find the unit that a server message is about. The unit may be missing on the map even if the client
// has the role's record.

/// Returns the unit with that id if it is one of the player's own two units (see CEntity::AsPlayer), otherwise null.
inline CPlayerEntity* OwnUnit(int32_t unitId) {
    CEntity* unit = GameScene::FindUnit(unitId);
    return unit ? unit->AsPlayer() : nullptr;
}

/// Like OwnUnit, but only for the controlled unit.
inline CPlayerEntity* ControlledUnit(int32_t unitId) {
    CPlayerEntity* own = OwnUnit(unitId);
    return own && own->IsControlled() ? own : nullptr;
}

/// Passes a server message to its unit: `toControlled` for the controlled unit, `toOther` for all others, even an
/// uncontrolled leader.
template <class Message>
void PassToUnit(int32_t unitId, const Message& msg, void (CPlayerEntity::*toControlled)(const Message&),
                void (CEntity::*toOther)(const Message&)) {
    if (CPlayerEntity* player = ControlledUnit(unitId)) {
        (player->*toControlled)(msg);
    } else if (CEntity* unit = GameScene::FindUnit(unitId)) {
        (unit->*toOther)(msg);
    }
}

}  // namespace tyrsk::routes
