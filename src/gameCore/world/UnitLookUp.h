#pragma once

#include <cstdint>

#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/scene/GameScene.h"

namespace tyrsk::routes {

// A message about a role first writes the role's record, whatever stands on the map, and then finds its unit here.

/// The unit of that id on the present map, if it is one of the player's own two (CEntity::AsPlayer). Else null.
inline CPlayerEntity* OwnUnit(int32_t unitId) {
    CEntity* unit = GameScene::FindUnit(unitId);
    return unit ? unit->AsPlayer() : nullptr;
}

/// The same, if the player steers it.
inline CPlayerEntity* ControlledUnit(int32_t unitId) {
    CPlayerEntity* own = OwnUnit(unitId);
    return own && own->IsSteered() ? own : nullptr;
}

/// Hands on what the server says of a unit. Any but the steered one replays it: the leader too, while he is parked.
template <class Message>
void Report(int32_t unitId, const Message& msg, void (CPlayerEntity::*toSteered)(const Message&),
            void (CEntity::*toOther)(const Message&)) {
    if (CPlayerEntity* player = ControlledUnit(unitId)) {
        (player->*toSteered)(msg);
    } else if (CEntity* unit = GameScene::FindUnit(unitId)) {
        (unit->*toOther)(msg);
    }
}

}  // namespace tyrsk::routes
