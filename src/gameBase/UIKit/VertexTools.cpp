#include "gameBase/UIKit/VertexTools.h"

#include <cmath>

namespace tyrsk::VertexTools {
namespace {

std::array<Vec2, 4> Corners(Vec2 min, Vec2 max) {
    return {min, Vec2(min.x, max.y), max, Vec2(max.x, min.y)};
}

}  // namespace

void AddQuad(UiMesh& mesh, const Rect& area, const Color& color, const UvRect& uv) {
    AddQuad(mesh, area.Min(), area.Max(), color, {uv.left, uv.bottom}, {uv.right, uv.top});
}

void AddQuad(UiMesh& mesh, Vec2 min, Vec2 max, const Color& color, Vec2 uvMin, Vec2 uvMax) {
    AddQuad(mesh, Corners(min, max), color, Corners(uvMin, uvMax));
}

void AddQuad(UiMesh& mesh, const std::array<Vec2, 4>& positions, const Color& color, const std::array<Vec2, 4>& uvs) {
    const uint32_t first = mesh.VertexCount();
    const Color32 packed = Color32::From(color);
    for (size_t i = 0; i < positions.size(); ++i) mesh.AddVertex(positions[i], packed, uvs[i]);
    mesh.AddTriangle(first, first + 1, first + 2);
    mesh.AddTriangle(first + 2, first + 3, first);
}

void AddQuad(UiMesh& mesh, Vec2 origin, Vec2 halfSize, const Color& color, Vec2 uvMin, Vec2 uvMax, float rotation) {
    const Vec2 xAxis{std::cos(rotation * kDegreesToRadians), std::sin(rotation * kDegreesToRadians)};
    const Vec2 yAxis{-xAxis.y, xAxis.x};
    std::array<Vec2, 4> positions = Corners(-halfSize, halfSize);
    for (Vec2& position : positions) position = origin + xAxis * position.x + yAxis * position.y;
    AddQuad(mesh, positions, color, Corners(uvMin, uvMax));
}

}  // namespace tyrsk::VertexTools
