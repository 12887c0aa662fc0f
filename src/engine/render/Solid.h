#pragma once

#include <array>
#include <optional>

#include "engine/render/Bounds.h"

namespace engine {

/// A rotated box in the world, with a radius around it. With radius 0 it is a box. With a size only along y, it is a
/// capsule. With no size, it is a sphere.
struct Solid {
    Vec3 center{};
    std::array<Vec3, 3> axes{Vec3(1, 0, 0), Vec3(0, 1, 0), Vec3(0, 0, 1)};  ///< each of length 1, or 0
    Vec3 halfSize{};
    float radius = 0;

    /// The radius of a sphere around the whole solid.
    float Reach() const { return glm::length(halfSize) + radius; }
    /// Also true when they only touch.
    bool Overlaps(const Solid& other) const;
    /// Returns the distance at which the ray enters the solid. Returns nothing when the ray misses it or starts inside
    /// it.
    std::optional<float> Raycast(const Ray& ray) const;
};

}  // namespace engine
