/*
 * Draws a figure as part of an interface mesh. Each Paint has the mesh built again from the
 * present pose, with every visible sprite as two triangles placed around the figure's origin in
 * the node's box.
 */
#include "engine/anim/SkeletonGraphic.h"

#include "engine/assets/AssetValue.h"
#include "engine/scene/Declare.h"

namespace engine {

COMPONENT(SkeletonGraphic, Graphic) {
    PROPERTY(data, GetSkeletonData, SetSkeletonData);
    FIELD_AS(skin, skeleton.startingSkin);
    FIELD_AS(animation, skeleton.startingAnimation);
    FIELD_AS(grey, skeleton.grey);
    FIELD_AS(timeScale, skeleton.timeScale);
    FIELD(zoom, origin);
}

Vec2 SkeletonGraphic::OriginInNode() const {
    const Rect box = LocalRect();
    // A box from (10, 20) with a size of (100, 50) and the default origin gives (60, 20).
    return box.Min() + box.Size() * origin;
}

void SkeletonGraphic::Paint(Painter& painter) {
    MarkMeshDirty();
    Graphic::Paint(painter);
}

void SkeletonGraphic::BuildMesh(UiMesh& mesh) {
    const Vec2 feet = OriginInNode();
    // Comes on top of the skeleton's own colour, which ForEachPiece has already applied.
    const Color32 tint = Color32::From(GetColor());
    skeleton.ForEachPiece([&](const Sprite& sprite, const Frame2D& frame, Color32 color, BlendMode) {
        const std::array<Vec2, 4> corners = frame.Corners(sprite.Bounds());
        const UvRect& uv = sprite.OuterUv();
        // In the same order as the corners, or the image would appear turned or mirrored.
        const Vec2 uvs[] = {{uv.left, uv.bottom}, {uv.left, uv.top}, {uv.right, uv.top}, {uv.right, uv.bottom}};
        mesh.UseTexture(&sprite.GetTexture());
        const uint32_t first = mesh.VertexCount();
        for (size_t i = 0; i < corners.size(); ++i) mesh.AddVertex(feet + corners[i] * zoom, color * tint, uvs[i]);
        mesh.AddTriangle(first, first + 1, first + 2);
        mesh.AddTriangle(first + 2, first + 3, first);
    });
}

}  // namespace engine
