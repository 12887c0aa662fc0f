#include "gameCore/world/scene/areas/AreaShade.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace tyrsk {
namespace {

/// Adds two rings around the circle: the blurred edge, and the shade from there to beyond the area.
void AddRings(UiMesh& mesh, const Rect& area, const AreaCircle& circle, float edgeBlur, const Color& color) {
    constexpr uint32_t kSides = 96, kVerticesPerSide = 3;
    const float halfBlur = std::min(edgeBlur, circle.radius) / 2;
    const float beyond =
        circle.radius + halfBlur + glm::distance(circle.centre, area.Center()) + glm::length(area.Size());
    for (uint32_t side = 0; side < kSides; ++side) {
        const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(side) / kSides;
        const Vec2 outward(std::cos(angle), std::sin(angle));
        mesh.AddVertex(circle.centre + outward * (circle.radius - halfBlur), Color32::From(color.WithAlpha(0)));
        mesh.AddVertex(circle.centre + outward * (circle.radius + halfBlur), Color32::From(color));
        mesh.AddVertex(circle.centre + outward * beyond, Color32::From(color));
    }
    for (uint32_t side = 0; side < kSides; ++side) {
        for (const uint32_t ring : {0u, 1u}) {
            const uint32_t here = side * kVerticesPerSide + ring, next = (side + 1) % kSides * kVerticesPerSide + ring;
            mesh.AddTriangle(here, here + 1, next + 1);
            mesh.AddTriangle(next + 1, next, here);
        }
    }
}

/// Keeps the part on `own`'s side of the two circles' radical axis. On that side, every point outside `own` is also
/// outside `other`.
void CutAtNeighbour(UiMesh& mesh, const AreaCircle& own, const AreaCircle& other) {
    const auto power = [](const AreaCircle& c) { return glm::dot(c.centre, c.centre) - c.radius * c.radius; };
    mesh.Cut(2.0f * (own.centre - other.centre), power(own) - power(other));
}

}  // namespace

void ShadeOutside(UiMesh& mesh, const Rect& area, std::span<const AreaCircle> circles, float edgeBlur,
                  const Color& color) {
    UiMesh share;
    for (auto circle = circles.begin(); circle != circles.end(); ++circle) {
        if (std::find(circles.begin(), circle, *circle) != circle) continue;
        share.Clear();
        AddRings(share, area, *circle, edgeBlur, color);
        for (const AreaCircle& other : circles) CutAtNeighbour(share, *circle, other);
        for (const Vec2 axis : {Vec2(1, 0), Vec2(0, 1)}) {
            share.Cut(axis, glm::dot(axis, area.Min()));
            share.Cut(-axis, -glm::dot(axis, area.Max()));
        }
        mesh.Append(share);
    }
}

}  // namespace tyrsk
