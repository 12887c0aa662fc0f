#pragma once

#include <algorithm>

#include "engine/scene/Math.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

namespace map {
struct NET_S2C_tvt_map_center_pos;
}

/// The shrinking safe circle of a team-against-team map.
struct RedSafeArea {
    Vec2 pos{};  ///< world x and z
    float radius = 0;
    float lessenSpeed = 0;
    float minRadius = 0;

    static RedSafeArea Create(const map::NET_S2C_tvt_map_center_pos& data);
    void OnSceneUpdate(float dt) { radius = std::max(radius - lessenSpeed * dt, minRadius); }
};

}  // namespace tyrsk
