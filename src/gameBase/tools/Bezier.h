#pragma once

#include "engine/scene/Math.h"

namespace tyrsk::Bezier {

/// Returns the point at `t` (limited to 0..1) on the quadratic curve from `p0` to `p2` with the control point `p1`.
inline engine::Vec3 CalculatePoint(const engine::Vec3& p0, const engine::Vec3& p1, const engine::Vec3& p2, float t) {
    t = engine::Clamp01(t);
    const float u = 1 - t;
    return u * u * p0 + 2 * t * u * p1 + t * t * p2;
}

}  // namespace tyrsk::Bezier
