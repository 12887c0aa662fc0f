#pragma once

#include <array>
#include <optional>

#include "engine/render/Bounds.h"

namespace engine {

/// A turned box in the world, padded by a radius. With no radius it is a box; with a length along y alone, a capsule;
/// with no size, a sphere.
struct Solid {
    Vec3 center{};
    std::array<Vec3, 3> axes{Vec3(1, 0, 0), Vec3(0, 1, 0), Vec3(0, 0, 1)};  ///< each of length 1, or 0
    Vec3 halfSize{};
    float radius = 0;

    /// The radius of a sphere around all of it.
    float Reach() const { return glm::length(halfSize) + radius; }
    /// Touching counts.
    bool Overlaps(const Solid& other) const;
    /// How far along the ray it is entered. None when the ray misses it or starts inside it.
    std::optional<float> Raycast(const Ray& ray) const;
};

}  // namespace engine
