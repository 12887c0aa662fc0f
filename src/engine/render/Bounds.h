#pragma once

#include <limits>

#include "engine/scene/Math.h"

namespace engine {

/// An axis-aligned box. It is empty at first.
struct Bounds {
    Vec3 min{std::numeric_limits<float>::infinity()};
    Vec3 max{-std::numeric_limits<float>::infinity()};

    /// Returns the box of a rectangle in the x/y plane.
    static Bounds Of(const Rect& area) { return {Vec3(area.Min(), 0), Vec3(area.Max(), 0)}; }

    bool IsEmpty() const { return !(min.x <= max.x); }
    void Include(const Vec3& point) {
        min = glm::min(min, point);
        max = glm::max(max, point);
    }
};

struct Ray {
    Vec3 origin{};
    Vec3 direction{0, 0, 1};  ///< of length 1

    Vec3 PointAt(float distance) const { return origin + direction * distance; }
};

}  // namespace engine
