#include "engine/render/DrawList.h"

#include <algorithm>
#include <atomic>
#include <bit>
#include <utility>

#include "engine/render/ScreenTransform.h"

namespace engine {
namespace {

void WriteQuadIndices(uint32_t* index, uint32_t corner, size_t quads) {
    for (size_t quad = 0; quad < quads; ++quad, corner += 4, index += 6) {
        index[0] = index[5] = corner;
        index[1] = corner + 1;
        index[2] = index[3] = corner + 2;
        index[4] = corner + 3;
    }
}

}  // namespace

void DrawList::Reset(Vec2 screenSize) {
    static std::atomic<uint64_t> framesBegun;
    frameId = ++framesBegun;
    vertexCount = 0;
    indexCount = 0;
    batches.clear();
    fadedGroups.clear();
    closedBatches = 0;
    clips.assign(1, Rect{0, 0, screenSize.x, screenSize.y});
}

void DrawList::PushClip(const Rect& area) {
    clips.push_back(Clip().Intersection(area));
    clipChanged = true;
}

void DrawList::PopClip() {
    if (clips.size() > 1) clips.pop_back();
    clipChanged = true;
}

Vertex* DrawList::AddQuads(const Texture* texture, size_t count, BlendMode blend) {
    if (count == 0) return nullptr;
    const uint32_t corner = Prepare(texture, blend, count * 4);
    const size_t quads = corner / 4 + count;
    if (!batches.back().onlyQuads) {
        WriteQuadIndices(AddIndices(count * 6), corner, count);
    } else if (quadIndices.size() < quads * 6) {
        quadIndices.resize(quads * 12);
        WriteQuadIndices(quadIndices.data(), 0, quads * 2);
    }
    return vertices.data() + vertexCount - count * 4;
}

void DrawList::AddQuad(const Texture* texture, const Rect& area, const UvRect& uv, Color32 color) {
    ScreenTransform{}.WriteQuad(AddQuads(texture, 1), area, uv, color);
}

Vertex* DrawList::AddTriangles(const Texture* texture, size_t count, std::span<const uint32_t> triangles,
                               BlendMode blend) {
    if (count == 0) return nullptr;
    const uint32_t first = Prepare(texture, blend, count);
    if (std::exchange(batches.back().onlyQuads, false)) {
        WriteQuadIndices(AddIndices(size_t(first) / 4 * 6), 0, first / 4);  // for the quads that the batch already has
    }
    std::ranges::transform(triangles, AddIndices(triangles.size()), [first](uint32_t index) { return first + index; });
    return vertices.data() + vertexCount - count;
}

void DrawList::TintFrom(size_t firstVertex, Color32 tint) {
    // Neighbouring vertices mostly have the same colour, so reuse the last result.
    auto plain = std::bit_cast<uint32_t>(Color32::White());
    auto tinted = std::bit_cast<uint32_t>(tint);
    for (Vertex& vertex : std::span(vertices).subspan(firstVertex, vertexCount - firstVertex)) {
        const auto color = std::bit_cast<uint32_t>(vertex.color);
        if (color != plain) {
            plain = color;
            tinted = std::bit_cast<uint32_t>(vertex.color * tint);
        }
        vertex.color = std::bit_cast<Color32>(tinted);
    }
}

void DrawList::BeginFadedGroup(float opacity) {
    closedBatches = batches.size();
    fadedGroups.push_back({closedBatches, closedBatches, opacity});
}

void DrawList::EndFadedGroup() {
    closedBatches = fadedGroups.back().endBatch = batches.size();
}

std::span<const Vertex> DrawList::VerticesOf(size_t batch) const {
    const size_t end = batch + 1 < batches.size() ? batches[batch + 1].firstVertex : vertexCount;
    return {vertices.data() + batches[batch].firstVertex, vertices.data() + end};
}

std::span<const uint32_t> DrawList::IndicesOf(size_t batch) const {
    if (batches[batch].onlyQuads) return {quadIndices.data(), VerticesOf(batch).size() / 4 * 6};
    const size_t end = batch + 1 < batches.size() ? batches[batch + 1].firstIndex : indexCount;
    return {indices.data() + batches[batch].firstIndex, indices.data() + end};
}

uint32_t DrawList::Prepare(const Texture* texture, BlendMode blend, size_t moreVertices) {
    const Batch* open = batches.size() == closedBatches ? nullptr : &batches.back();
    if (!open || open->texture.get() != texture || open->blend != blend || (clipChanged && open->clip != Clip())) {
        batches.push_back({texture ? texture->shared_from_this() : nullptr, blend, Clip(), uint32_t(vertexCount),
                           uint32_t(indexCount)});
    }
    clipChanged = false;

    const auto first = uint32_t(vertexCount) - batches.back().firstVertex;
    vertexCount += moreVertices;
    if (vertexCount > vertices.size()) vertices.resize(vertexCount * 2);
    return first;
}

uint32_t* DrawList::AddIndices(size_t count) {
    indexCount += count;
    if (indexCount > indices.size()) indices.resize(indexCount * 2);
    return indices.data() + indexCount - count;
}

}  // namespace engine
