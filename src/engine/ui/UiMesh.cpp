#include "engine/ui/UiMesh.h"

#include <algorithm>
#include <array>

#include "engine/render/Sprite.h"
#include "engine/ui/CutTriangle.h"

namespace engine {
namespace {

/// Returns the four edges of a nine-slice along one axis. Both borders shrink in proportion when they do not fit.
std::array<float, 4> SliceEdges(float start, float length, float before, float after) {
    const float squeeze = before + after > length ? length / (before + after) : 1;
    return {start, start + before * squeeze, start + length - after * squeeze, start + length};
}

}  // namespace

Color32 Greyed(Color32 color) {
    const auto grey = uint8_t((77 * color.r + 150 * color.g + 29 * color.b) >> 8);
    return {grey, grey, grey, color.a};
}

void UiMesh::Clear() {
    vertices.clear();
    indices.clear();
    starts.assign(1, RunStart{});
}

void UiMesh::UseTexture(const Texture* texture) {
    if (starts.back().texture == texture) return;
    if (VertexCount() == 0) {
        starts.back().texture = texture;
    } else {
        starts.push_back({texture, vertices.size(), indices.size()});
    }
}

uint32_t UiMesh::VertexCount() const {
    return uint32_t(vertices.size() - starts.back().vertex);
}

uint32_t UiMesh::AddVertex(Vec2 position, Color32 color, Vec2 uv) {
    vertices.push_back({position, uv, color});
    return VertexCount() - 1;
}

void UiMesh::AddTriangle(uint32_t a, uint32_t b, uint32_t c) {
    for (const uint32_t index : {a, b, c}) indices.push_back(index);
}

void UiMesh::AddQuad(const Rect& area, Color32 color, const UvRect& uv) {
    const Vec2 max = area.Max();
    const uint32_t first = AddVertex(area.Min(), color, {uv.left, uv.bottom});
    AddVertex({area.x, max.y}, color, {uv.left, uv.top});
    AddVertex(max, color, {uv.right, uv.top});
    AddVertex({max.x, area.y}, color, {uv.right, uv.bottom});
    AddTriangle(first, first + 1, first + 2);
    AddTriangle(first + 2, first + 3, first);
}

void UiMesh::AddSprite(const Sprite& sprite, const Rect& area, Color32 color) {
    if (area.IsEmpty()) return;
    UseTexture(&sprite.GetTexture());
    const SpriteBorder& border = sprite.Border();
    const UvRect& outer = sprite.OuterUv();
    const UvRect& inner = sprite.InnerUv();
    const auto x = SliceEdges(area.x, area.width, border.left, border.right);
    const auto y = SliceEdges(area.y, area.height, border.bottom, border.top);
    const std::array u{outer.left, inner.left, inner.right, outer.right};
    const std::array v{outer.bottom, inner.bottom, inner.top, outer.top};
    for (size_t column = 0; column < 3; ++column) {
        for (size_t row = 0; row < 3; ++row) {
            const Rect cell = Rect::FromMinMax({x[column], y[row]}, {x[column + 1], y[row + 1]});
            if (!cell.IsEmpty()) AddQuad(cell, color, {u[column], v[row], u[column + 1], v[row + 1]});
        }
    }
}

void UiMesh::Append(const UiMesh& other) {
    for (size_t i = 0; i < other.RunCount(); ++i) {
        const Run run = other.GetRun(i);
        UseTexture(run.texture);
        const uint32_t first = VertexCount();
        vertices.insert(vertices.end(), run.vertices.begin(), run.vertices.end());
        for (const uint32_t index : run.indices) indices.push_back(first + index);
    }
}

void UiMesh::Cut(Vec2 normal, float offset) {
    const auto isKept = [&](const Vertex& vertex) { return glm::dot(vertex.position, normal) >= offset; };
    if (std::ranges::all_of(vertices, isKept)) return;

    thread_local UiMesh kept;  // reuses its memory, because meshes are cut in every frame
    thread_local CutTriangle polygon;
    kept.Clear();
    for (size_t i = 0; i < RunCount(); ++i) {
        const auto [texture, vertices, indices] = GetRun(i);
        kept.UseTexture(texture);
        for (size_t k = 0; k + 2 < indices.size(); k += 3) {
            polygon.Begin({vertices[indices[k]], vertices[indices[k + 1]], vertices[indices[k + 2]]});
            polygon.Cut(normal, offset);
            polygon.AddTo(kept);
        }
    }
    *this = kept;
}

UiMesh::Run UiMesh::GetRun(size_t index) const {
    const RunStart& start = starts[index];
    const RunStart end =
        index + 1 < starts.size() ? starts[index + 1] : RunStart{nullptr, vertices.size(), indices.size()};
    return {start.texture, std::span(vertices).subspan(start.vertex, end.vertex - start.vertex),
            std::span(indices).subspan(start.index, end.index - start.index)};
}

Rect UiMesh::Bounds() const {
    if (vertices.empty()) return {};
    Vec2 min = vertices.front().position;
    Vec2 max = min;
    for (const Vertex& vertex : vertices) {
        min = {std::min(min.x, vertex.position.x), std::min(min.y, vertex.position.y)};
        max = {std::max(max.x, vertex.position.x), std::max(max.y, vertex.position.y)};
    }
    return Rect::FromMinMax(min, max);
}

}  // namespace engine
