#pragma once

#include <array>
#include <cstddef>

#include "engine/render/MeshRenderer.h"
#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Quads of one texture, which are added again in every frame. Their memory is allocated only once.
class OverlayMesh {
public:
    /// Adds the renderer to `node`. Allocates `quadsPerUnit` quads for each of at most GAMECFG::maxDrawHpBarCount
    /// units.
    void Init(Node* node, SpritePtr sprite, SortingLayer layer, size_t quadsPerUnit);

    bool HasRoomFor(size_t quads) const { return used + quads <= capacity; }
    /// Does nothing when the mesh is full.
    void AddQuad(const std::array<Vec3, 4>& corners, const UvRect& uv);
    void Clear();

private:
    Ref<MeshRenderer> mesh;
    size_t capacity = 0;
    size_t used = 0;
};

}  // namespace tyrsk
