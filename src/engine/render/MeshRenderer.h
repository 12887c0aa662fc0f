#pragma once

#include <array>
#include <vector>

#include "engine/render/Renderer.h"
#include "engine/render/Sprite.h"

namespace engine {

/// Draws triangles in the node's own space. They can be rebuilt in every frame, because Clear keeps the memory for the
/// next ones.
class MeshRenderer : public Renderer {
public:
    /// The triangles show the picture of `sprite`, or `texture` if there is no sprite. Without both, only the colours
    /// are drawn. With a sprite, pass texture coordinates from its OuterUv or InnerUv to the functions that add
    /// vertices. Textures do not repeat.
    SpritePtr sprite;
    TexturePtr texture;
    /// Multiplies the colours of the vertices.
    Color color;
    BlendMode blend = BlendMode::Normal;

    void Clear();
    void Reserve(size_t quadCount);
    /// Returns the index of the vertex.
    uint32_t AddVertex(const Vec3& position, Vec2 uv = {}, Color32 tint = Color32::White());
    /// Throws for the index of a vertex that has not been added.
    void AddTriangle(uint32_t a, uint32_t b, uint32_t c);
    /// Corner order: bottom left, top left, top right, bottom right.
    void AddQuad(const std::array<Vec3, 4>& corners, const UvRect& uv = {}, Color32 tint = Color32::White());

    struct MeshVertex {
        Vec3 position;
        Vec2 uv;
        Color32 tint;
    };
    const std::vector<MeshVertex>& Vertices() const { return vertices; }

    Bounds LocalBounds() const override { return bounds; }
    void Draw(DrawList& list, const ScreenTransform& toScreen) override;

private:
    std::vector<MeshVertex> vertices;
    std::vector<uint32_t> triangles;
    Bounds bounds;
};

}  // namespace engine
