#pragma once

#include <cstdint>
#include <limits>

#include "engine/scene/Math.h"
#include "gameBase/Prelude.h"
#include "gameCore/world/scene/GameSceneFwd.h"

namespace tyrsk {

/// An area of the ground that asks the server for a transfer when the player steps into it.
struct GameMapConnect {
    GameMapConnect(const map::tag_map_trigger_info& record, int32_t mapId);

    /// Sends the request and gives true when `position` is inside. It then rests for some seconds of being tested, and
    /// fires again only once the player has moved.
    bool TestCollision(const Vec3& position, float dt);

    /// In world x and z.
    Rect areaRect;
    int32_t uid;
    /// The map that it lies on.
    int32_t mapId;
    int32_t e_type;
    int32_t dst_map_id;
    int32_t dst_way_point_id;
    int32_t dst_quest_id;
    /// For a role that is steered from now on and may have stood here before: it has to step onto the area anew, or to
    /// be sent there.
    bool awaitsStep = false;

    int32_t Identity() const { return uid; }

private:
    float trigWaitTime = 0;
    Vec2 preSendPlayerPos{-std::numeric_limits<float>::infinity()};
};

}  // namespace tyrsk
