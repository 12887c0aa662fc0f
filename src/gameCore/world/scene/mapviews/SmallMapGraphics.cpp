/*
 * Builds the two layers of the small map: a window onto a larger picture, and the dots above it.
 * The background keeps its visible part in picture units and converts it to texture coordinates
 * only in BuildMesh. The dots are collected by Draw and become quads in BuildMesh, after EndDraw
 * has marked the mesh dirty.
 */
#include "gameCore/world/scene/mapviews/SmallMapGraphics.h"

#include "engine/assets/AssetValue.h"
#include "engine/scene/Declare.h"
#include "gameCore/world/scene/mapviews/SceneMapPathDrawer.h"

namespace tyrsk {

COMPONENT(SmallMapBackground, Graphic) {}

void SmallMapBackground::SetBackgroundSize(float w, float h) {
    ChangeLook(backgroundSize, {w, h});
    // Applies the limits again, since the old visible part may lie outside a smaller picture.
    SetShowLocation(showArea.Center());
}

void SmallMapBackground::SetShowLocation(Vec2 pos) {
    const Vec2 viewSize = LocalRect().Size();
    // With a picture of 400 and a view of 100, a position of 30 gives corner 0 instead of -20, and
    // 390 gives 300 instead of 340. The limit of 0 is applied last, so it wins if the picture is
    // smaller than the view.
    const Vec2 corner = glm::max(glm::min(pos - viewSize / 2.0f, backgroundSize - viewSize), 0.0f);
    ChangeLook(showArea, {corner.x, corner.y, viewSize.x, viewSize.y});
}

void SmallMapBackground::BuildMesh(UiMesh& mesh) {
    if (!backgroundSprite) return;
    const UvRect& whole = backgroundSprite->OuterUv();
    const auto uvOf = [&](Vec2 point) {
        return glm::mix(Vec2(whole.left, whole.bottom), Vec2(whole.right, whole.top), point / backgroundSize);
    };
    const Vec2 min = uvOf(showArea.Min()), max = uvOf(showArea.Max());
    mesh.UseTexture(&backgroundSprite->GetTexture());
    mesh.AddQuad(LocalRect(), Color32::From(GetColor()), {min.x, min.y, max.x, max.y});
}

COMPONENT(SmallMapUnitsDraw, Graphic) {
    FIELD(sprites);
}

void SmallMapUnitsDraw::Draw(int8_t st, Vec2 p, float rotation) {
    // The dot keeps a plain pointer, so the sprite must live until the dots are cleared or no
    // longer built.
    if (st >= 0 && st < std::ssize(sprites) && sprites[st]) dots.push_back({sprites[st].get(), p, rotation});
}

void SmallMapUnitsDraw::BuildMesh(UiMesh& mesh) {
    const Vec2 origin = LocalRect().Min();
    const Color32 tint = Color32::From(GetColor());
    for (const auto& [sprite, position, rotation] : dots) {
        const Vec2 half = sprite->Size() / 2.0f;
        mesh.UseTexture(&sprite->GetTexture());
        // The quad is built around 0, so that the loop can turn it about its own centre before
        // moving it into place.
        mesh.AddQuad(Rect::FromMinMax(-half, half), tint, sprite->InnerUv());
        for (Vertex& corner : mesh.Vertices().last(4)) {
            corner.position =
                origin + position + SceneMapPathDrawer::RotateVector2(corner.position, glm::radians(rotation));
        }
    }
}

}  // namespace tyrsk
