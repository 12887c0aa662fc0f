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

/// One frame's triangles in painting order. Neighbours with the same texture, blend mode and clip share a batch, and
/// a batch is one draw call. Its memory is kept from frame to frame. Both faces of a triangle are drawn.
class DrawList {
public:
    struct Batch {
        TexturePtr texture;  ///< null draws the vertex colours alone
        BlendMode blend;
        Rect clip;
        uint32_t firstVertex;
        uint32_t firstIndex;  ///< indices count from firstVertex; the batch ends where the next begins
        bool onlyQuads = true;
    };

    /// Batches that are painted together first, and then laid over the frame as one see-through picture.
    struct FadedGroup {
        size_t firstBatch;
        size_t endBatch;
        float opacity;
    };

    /// Empties the list for a screen of this size.
    void Reset(Vec2 screenSize);
    /// Differs for each list and after each Reset, for a renderer that is drawn twice in one frame.
    uint64_t FrameId() const { return frameId; }

    /// Narrows the clip, in screen pixels, until the matching PopClip.
    void PushClip(const Rect& area);
    void PopClip();
    const Rect& Clip() const { return clips.back(); }

    /// Room for `count` quads that the caller fills at once, four vertices each in order around the edge:
    /// bottom left, top left, top right, bottom right.
    Vertex* AddQuads(const Texture* texture, size_t count, BlendMode blend = BlendMode::Normal);
    void AddQuad(const Texture* texture, const Rect& area, const UvRect& uv, Color32 color);
    /// Adds triangles over `vertexCount` vertices that the caller fills at once. Indices must be below that count.
    Vertex* AddTriangles(const Texture* texture, size_t vertexCount, std::span<const uint32_t> triangles,
                         BlendMode blend = BlendMode::Normal);

    /// Multiplies the colour of every vertex from this one on: black turns what was just drawn into its shadow.
    void TintFrom(size_t firstVertex, Color32 tint);

    /// What is drawn from the one call to the other fades as a whole, so that its hidden parts stay hidden. It costs
    /// two changes of the render target. Groups do not nest.
    void BeginFadedGroup(float opacity);
    void EndFadedGroup();
    std::span<const FadedGroup> FadedGroups() const { return fadedGroups; }

    size_t DrawCallCount() const { return batches.size(); }
    std::span<const Batch> Batches() const { return batches; }
    std::span<const Vertex> Vertices() const { return {vertices.data(), vertexCount}; }
    std::span<const Vertex> VerticesOf(size_t batch) const;
    std::span<const uint32_t> IndicesOf(size_t batch) const;

private:
    /// Opens a batch if need be and makes room. Gives the first new vertex's index within its batch.
    uint32_t Prepare(const Texture* texture, BlendMode blend, size_t moreVertices);
    uint32_t* AddIndices(size_t count);

    // The vectors only grow; the counts say how much of them this frame uses.
    std::vector<Vertex> vertices;
    std::vector<uint32_t> indices;
    std::vector<uint32_t> quadIndices;  ///< those of every batch that holds only quads
    size_t vertexCount = 0;
    size_t indexCount = 0;
    std::vector<Batch> batches;
    std::vector<FadedGroup> fadedGroups;
    /// This many batches take no more triangles, since a group begins or ends after them.
    size_t closedBatches = 0;
    std::vector<Rect> clips{Rect{}};
    bool clipChanged = false;
    uint64_t frameId = 0;
};

}  // namespace engine
