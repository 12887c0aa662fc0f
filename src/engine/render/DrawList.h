#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "engine/render/Texture.h"
#include "engine/scene/Math.h"

namespace engine {

struct Vertex {
    Vec2 position;  ///< in screen pixels, from the bottom left
    Vec2 uv;
    Color32 color;
};

enum class BlendMode : uint8_t { Normal, Additive };

/// The triangles of one frame in drawing order. Consecutive triangles with the same texture, blend mode and clip form a
/// batch, which is one draw call. The memory is reused in the next frame. Both sides of a triangle are drawn.
class DrawList {
public:
    struct Batch {
        TexturePtr texture;  ///< null: only the vertex colours are drawn
        BlendMode blend;
        Rect clip;
        uint32_t firstVertex;
        uint32_t firstIndex;  ///< indices are relative to firstVertex; the batch ends where the next one begins
        bool onlyQuads = true;
    };

    /// Batches that are first drawn into a separate image. The image is then drawn over the frame with this opacity.
    struct FadedGroup {
        size_t firstBatch;
        size_t endBatch;
        float opacity;
    };

    /// Empties the list for a screen of this size.
    void Reset(Vec2 screenSize);
    /// Different for each list and after each Reset. A renderer compares it to find out whether it is drawn again in
    /// the same frame.
    uint64_t FrameId() const { return frameId; }

    /// Restricts drawing to the part of `area` inside the present clip, in screen pixels, until the matching PopClip.
    void PushClip(const Rect& area);
    void PopClip();
    const Rect& Clip() const { return clips.back(); }

    /// Adds `count` quads and returns their vertices, which the caller must fill at once. Each quad has four, in this
    /// order: bottom left, top left, top right, bottom right.
    Vertex* AddQuads(const Texture* texture, size_t count, BlendMode blend = BlendMode::Normal);
    void AddQuad(const Texture* texture, const Rect& area, const UvRect& uv, Color32 color);
    /// Adds triangles and returns their `vertexCount` vertices, which the caller must fill at once. The indices in
    /// `triangles` must be below that count.
    Vertex* AddTriangles(const Texture* texture, size_t vertexCount, std::span<const uint32_t> triangles,
                         BlendMode blend = BlendMode::Normal);

    /// Multiplies the colour of every vertex from `firstVertex` on by `tint`. With black, the shapes drawn since then
    /// become a shadow.
    void TintFrom(size_t firstVertex, Color32 tint);

    /// Everything drawn between the two calls fades as one image, so that covered parts do not show through. Costs two
    /// changes of the render target. Groups cannot be nested.
    void BeginFadedGroup(float opacity);
    void EndFadedGroup();
    std::span<const FadedGroup> FadedGroups() const { return fadedGroups; }

    size_t DrawCallCount() const { return batches.size(); }
    std::span<const Batch> Batches() const { return batches; }
    std::span<const Vertex> Vertices() const { return {vertices.data(), vertexCount}; }
    std::span<const Vertex> VerticesOf(size_t batch) const;
    std::span<const uint32_t> IndicesOf(size_t batch) const;

private:
    /// Opens a new batch if necessary, and makes room for vertices. Returns the index of the first new vertex within
    /// its batch.
    uint32_t Prepare(const Texture* texture, BlendMode blend, size_t moreVertices);
    uint32_t* AddIndices(size_t count);

    // The vectors only grow. The counts say how much of them this frame uses.
    std::vector<Vertex> vertices;
    std::vector<uint32_t> indices;
    std::vector<uint32_t> quadIndices;  ///< shared by all batches that contain only quads
    size_t vertexCount = 0;
    size_t indexCount = 0;
    std::vector<Batch> batches;
    std::vector<FadedGroup> fadedGroups;
    /// The number of batches that accept no more triangles, because a faded group begins or ends after them.
    size_t closedBatches = 0;
    std::vector<Rect> clips{Rect{}};
    bool clipChanged = false;
    uint64_t frameId = 0;
};

}  // namespace engine
