#include "engine/render/MeshRenderer.h"

#include <algorithm>

#include "engine/assets/AssetValue.h"
#include "engine/layout/Element.h"
#include "engine/render/BlendModeNames.h"
#include "engine/scene/Declare.h"

namespace engine {

COMPONENT(MeshRenderer, Renderer) {
    FIELD(sprite, color, blend);
}

ELEMENT(Mesh) {
    element.Add<MeshRenderer>();
}

void MeshRenderer::Clear() {
    vertices.clear();
    triangles.clear();
    bounds = {};
}

void MeshRenderer::Reserve(size_t quadCount) {
    vertices.reserve(quadCount * 4);
    triangles.reserve(quadCount * 6);
}

uint32_t MeshRenderer::AddVertex(const Vec3& position, Vec2 uv, Color32 tint) {
    vertices.push_back({position, uv, tint});
    bounds.Include(position);
    return uint32_t(vertices.size() - 1);
}

void MeshRenderer::AddTriangle(uint32_t a, uint32_t b, uint32_t c) {
    if (std::max({a, b, c}) >= vertices.size()) throw IndexOutOfRangeError("a triangle names a missing vertex");
    triangles.insert(triangles.end(), {a, b, c});
}

void MeshRenderer::AddQuad(const std::array<Vec3, 4>& corners, const UvRect& uv, Color32 tint) {
    const uint32_t first = AddVertex(corners[0], {uv.left, uv.bottom}, tint);
    AddVertex(corners[1], {uv.left, uv.top}, tint);
    AddVertex(corners[2], {uv.right, uv.top}, tint);
    AddVertex(corners[3], {uv.right, uv.bottom}, tint);
    triangles.insert(triangles.end(), {first, first + 1, first + 2, first + 2, first + 3, first});
}

void MeshRenderer::Draw(DrawList& list, const ScreenTransform& toScreen) {
    if (triangles.empty()) return;
    const Color32 overall = Color32::From(color);
    Vertex* out = list.AddTriangles(sprite ? &sprite->GetTexture() : texture.get(), vertices.size(), triangles, blend);
    for (const MeshVertex& vertex : vertices) *out++ = {toScreen(vertex.position), vertex.uv, vertex.tint * overall};
}

}  // namespace engine
