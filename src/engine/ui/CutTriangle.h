#pragma once

#include <array>
#include <vector>

#include "engine/ui/UiMesh.h"

namespace engine {

/// What is left of a triangle after any number of straight cuts: one convex polygon.
class CutTriangle {
public:
    void Begin(const std::array<Vertex, 3>& triangle) { corners.assign(triangle.begin(), triangle.end()); }
    /// Keeps the side on which dot(position, normal) >= offset.
    void Cut(Vec2 normal, float offset);
    void AddTo(UiMesh& mesh) const;

private:
    std::vector<Vertex> corners;
    std::vector<Vertex> kept;
};

}  // namespace engine
