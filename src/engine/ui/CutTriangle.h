#pragma once

#include <array>
#include <vector>

#include "engine/ui/UiMesh.h"

namespace engine {

/// Clips a triangle along any number of straight lines. The result is one convex polygon, or nothing.
class CutTriangle {
public:
    void Begin(const std::array<Vertex, 3>& triangle) { corners.assign(triangle.begin(), triangle.end()); }
    /// Keeps the part where dot(position, normal) >= offset.
    void Cut(Vec2 normal, float offset);
    void AddTo(UiMesh& mesh) const;

private:
    std::vector<Vertex> corners;
    std::vector<Vertex> kept;
};

}  // namespace engine
