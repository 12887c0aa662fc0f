#include "engine/ui/CutTriangle.h"

#include <algorithm>

namespace engine {
namespace {

Vertex Between(const Vertex& a, const Vertex& b, float t) {
    const auto channel = [t](uint8_t from, uint8_t to) { return uint8_t(float(from) + float(to - from) * t + 0.5f); };
    return {Lerp(a.position, b.position, t),
            Lerp(a.uv, b.uv, t),
            {channel(a.color.r, b.color.r), channel(a.color.g, b.color.g), channel(a.color.b, b.color.b),
             channel(a.color.a, b.color.a)}};
}

}  // namespace

void CutTriangle::Cut(Vec2 normal, float offset) {
    const auto depthOf = [&](const Vertex& vertex) { return glm::dot(vertex.position, normal) - offset; };
    if (std::ranges::none_of(corners, [&](const Vertex& corner) { return depthOf(corner) > 0; })) corners.clear();
    if (std::ranges::all_of(corners, [&](const Vertex& corner) { return depthOf(corner) >= 0; })) return;

    kept.clear();
    for (size_t i = 0; i < corners.size(); ++i) {
        const Vertex& next = corners[(i + 1) % corners.size()];
        const float depth = depthOf(corners[i]), nextDepth = depthOf(next);
        if (depth >= 0) kept.push_back(corners[i]);
        // Start from the inner corner, so that triangles with a common edge get exactly the same point. Otherwise, a
        // thin gap could appear between them.
        if (depth > 0 && nextDepth < 0) kept.push_back(Between(corners[i], next, depth / (depth - nextDepth)));
        if (depth < 0 && nextDepth > 0) kept.push_back(Between(next, corners[i], nextDepth / (nextDepth - depth)));
    }
    corners.swap(kept);
}

void CutTriangle::AddTo(UiMesh& mesh) const {
    const uint32_t first = mesh.VertexCount();
    for (const Vertex& corner : corners) mesh.AddVertex(corner.position, corner.color, corner.uv);
    for (uint32_t last = first + 2; last < mesh.VertexCount(); ++last) mesh.AddTriangle(first, last - 1, last);
}

}  // namespace engine
