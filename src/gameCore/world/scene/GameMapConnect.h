#pragma once

#include <cstdint>
#include <limits>

#include "engine/scene/Math.h"
#include "gameBase/Prelude.h"
#include "gameCore/world/scene/GameSceneFwd.h"

namespace tyrsk {

/// An area on the ground, for example an exit to another map. When the player uses it, the client sends a request to
/// the server.
struct GameMapConnect {
    GameMapConnect(const map::tag_map_trigger_info& record, int32_t mapId);

    /// Sends the request and returns true when `position` is inside. Then ignores calls for some seconds, and sends
    /// again only after the player has moved.
    bool TestCollision(const Vec3& position, float dt);

    /// In world x and z.
    Rect areaRect;
    int32_t uid;
    /// The map on which the area lies.
    int32_t mapId;
    int32_t e_type;
    int32_t dst_map_id;
    int32_t dst_way_point_id;
    int32_t dst_quest_id;
    /// Set when the player takes control of a role, and cleared when that role is outside the area. While this is true,
    /// the area has an effect only if the goal of the role's walk or journey is inside.
    bool ignoredUntilLeft = false;

    int32_t Identity() const { return uid; }

private:
    float trigWaitTime = 0;
    Vec2 preSendPlayerPos{-std::numeric_limits<float>::infinity()};
};

}  // namespace tyrsk
