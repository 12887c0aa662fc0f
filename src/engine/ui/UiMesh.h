#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/render/DrawList.h"

namespace engine {

class Sprite;

/// Returns the grey that looks as bright as the colour.
Color32 Greyed(Color32 color);

/// The triangles of one graphic, in its box's own space. They are divided into runs with one texture each; vertex
/// indices count from the start of the run. Rebuilding the mesh reuses its memory.
class UiMesh {
public:
    struct Run {
        const Texture* texture;  ///< null: plain colour; the texture coordinates are ignored
        std::span<const Vertex> vertices;
        std::span<const uint32_t> indices;
    };

    void Clear();
    bool IsEmpty() const { return indices.empty(); }

    /// Sets the texture for the triangles that are added next. The graphic must keep the texture alive. Clear resets it
    /// to none.
    void UseTexture(const Texture* texture);

    /// The number of vertices in the current run, which is also the index of the next vertex.
    uint32_t VertexCount() const;
    uint32_t AddVertex(Vec2 position, Color32 color, Vec2 uv = {});
    void AddTriangle(uint32_t a, uint32_t b, uint32_t c);
    /// Vertex order: bottom left, top left, top right, bottom right.
    void AddQuad(const Rect& area, Color32 color, const UvRect& uv = {});
    /// Stretches the sprite over the area. A nine-slice border keeps its size, unless the area is too small for it.
    void AddSprite(const Sprite& sprite, const Rect& area, Color32 color);

    void Append(const UiMesh& other);
    /// Removes everything where dot(point, normal) is below `offset`.
    void Cut(Vec2 normal, float offset);

    size_t RunCount() const { return starts.size(); }
    Run GetRun(size_t index) const;
    std::span<const Vertex> Vertices() const { return vertices; }
    std::span<Vertex> Vertices() { return vertices; }
    Rect Bounds() const;

private:
    struct RunStart {
        const Texture* texture = nullptr;
        size_t vertex = 0;
        size_t index = 0;
    };

    std::vector<Vertex> vertices;
    std::vector<uint32_t> indices;
    std::vector<RunStart> starts{RunStart{}};
};

}  // namespace engine
