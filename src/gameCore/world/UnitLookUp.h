#pragma once

#include <cstdint>

#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/scene/GameScene.h"

namespace tyrsk::routes {

/// The unit of that id on the present map, if the player steers it. Else null.
inline CPlayerEntity* ControlledUnit(int32_t unitId) {
    CPlayerEntity* player = GameScene::CurrentPlayer();
    return player && player->uid == unitId ? player : nullptr;
}

/// The same, if the player does not.
inline CEntity* UncontrolledUnit(int32_t unitId) {
    return ControlledUnit(unitId) ? nullptr : GameScene::FindUnit(unitId);
}

}  // namespace tyrsk::routes
