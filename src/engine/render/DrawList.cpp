#include "engine/render/DrawList.h"

#include <algorithm>
#include <atomic>
#include <bit>

#include "engine/render/ScreenTransform.h"

namespace engine {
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
    uint32_t corner = Prepare(texture, blend, count * 4, count * 6);
    uint32_t* index = indices.data() + indexCount - count * 6;
    for (size_t quad = 0; quad < count; ++quad, corner += 4, index += 6) {
        index[0] = index[5] = corner;
        index[1] = corner + 1;
        index[2] = index[3] = corner + 2;
        index[4] = corner + 3;
    }
    return vertices.data() + vertexCount - count * 4;
}

void DrawList::AddQuad(const Texture* texture, const Rect& area, const UvRect& uv, Color32 color) {
    ScreenTransform{}.WriteQuad(AddQuads(texture, 1), area, uv, color);
}

Vertex* DrawList::AddTriangles(const Texture* texture, size_t count, std::span<const uint32_t> triangles,
                               BlendMode blend) {
    if (count == 0) return nullptr;
    const uint32_t first = Prepare(texture, blend, count, triangles.size());
    std::ranges::transform(triangles, indices.data() + indexCount - triangles.size(),
                           [first](uint32_t index) { return first + index; });
    return vertices.data() + vertexCount - count;
}

void DrawList::TintFrom(size_t firstVertex, Color32 tint) {
    Color32 plain = Color32::White(), tinted = tint;  // neighbours mostly have the same colour
    for (Vertex& vertex : std::span(vertices).subspan(firstVertex, vertexCount - firstVertex)) {
        if (std::bit_cast<uint32_t>(vertex.color) != std::bit_cast<uint32_t>(plain)) {
            plain = vertex.color;
            tinted = plain * tint;
        }
        vertex.color = tinted;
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
    const size_t end = batch + 1 < batches.size() ? batches[batch + 1].firstIndex : indexCount;
    return {indices.data() + batches[batch].firstIndex, indices.data() + end};
}

uint32_t DrawList::Prepare(const Texture* texture, BlendMode blend, size_t moreVertices, size_t moreIndices) {
    const Batch* open = batches.size() == closedBatches ? nullptr : &batches.back();
    if (!open || open->texture.get() != texture || open->blend != blend || (clipChanged && open->clip != Clip())) {
        batches.push_back({texture ? texture->shared_from_this() : nullptr, blend, Clip(), uint32_t(vertexCount),
                           uint32_t(indexCount)});
    }
    clipChanged = false;

    const auto first = uint32_t(vertexCount) - batches.back().firstVertex;
    vertexCount += moreVertices;
    indexCount += moreIndices;
    if (vertexCount > vertices.size()) vertices.resize(vertexCount * 2);
    if (indexCount > indices.size()) indices.resize(indexCount * 2);
    return first;
}

}  // namespace engine
