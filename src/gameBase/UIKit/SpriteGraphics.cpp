#include "gameBase/UIKit/SpriteGraphics.h"

#include <algorithm>

#include "engine/assets/AssetValue.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Time.h"
#include "gameBase/UIKit/VertexTools.h"

namespace tyrsk {
namespace {

constexpr int kSides = 4;

/// Makes the mesh use the sprite's texture, and returns the sprite's texture coordinates. Without a sprite, the mesh is
/// drawn in a plain colour.
UvRect UseSprite(UiMesh& mesh, const SpritePtr& sprite) {
    if (!sprite) return {};
    mesh.UseTexture(&sprite->GetTexture());
    return sprite->OuterUv();
}

Vec2 PointIn(const UvRect& uv, Vec2 fraction) {
    return {Lerp(uv.left, uv.right, fraction.x), Lerp(uv.bottom, uv.top, fraction.y)};
}

/// Returns the corners anticlockwise from the bottom left. The last corner repeats the first.
std::array<Vec2, kSides + 1> Ring(Vec2 min, Vec2 max) {
    return {min, Vec2(max.x, min.y), max, Vec2(min.x, max.y), min};
}

/// The sprite is moved by `flow`, and its end may lie inside the span `from`..`to` (within 0..1). Textures do not
/// repeat, so this cuts the span there and calls `add(from, to, shift)` for each part. Adding `shift` to a position
/// gives the position in the sprite.
template <class Add>
void ForEachUnwrapped(float from, float to, float flow, Add add) {
    const float seam = std::clamp(1 - flow, from, to);
    if (seam > from) add(from, seam, flow);
    if (seam < to) add(seam, to, flow - 1);
}

}  // namespace

COMPONENT(UISpriteImage, Graphic) {
    FIELD(m_Zoom, sprite);
}

COMPONENT(BorderImage, Image) {
    FIELD(borderThickness, flowSpeedX, flowSpeedY);
}

COMPONENT(BackgroundAdapter, Image) {}

void UISpriteImage::BuildMesh(UiMesh& mesh) {
    if (!sprite) return;
    const UvRect uv = UseSprite(mesh, sprite);
    const Rect bounds = sprite->Bounds();
    VertexTools::AddQuad(mesh, Rect::FromMinMax(bounds.Min() * m_Zoom, bounds.Max() * m_Zoom), GetColor(), uv);
}

void BorderImage::OnUpdate() {
    if (GetSprite()) ChangeLook(flow, glm::fract(flow + Vec2(flowSpeedX, flowSpeedY) * Time::Delta()));
}

void BorderImage::BuildMesh(UiMesh& mesh) {
    if (borderThickness <= 0 || GetColor().a <= 0) return;
    const UvRect uv = UseSprite(mesh, GetSprite());
    const Rect area = LocalRect();
    const auto outer = Ring(area.Min(), area.Max());
    const auto inner = Ring(area.Min() + float(borderThickness), area.Max() - float(borderThickness));

    const auto addPatch = [&](int side, Vec2 min, Vec2 max, Vec2 shift) {
        std::array<Vec2, 4> positions, uvs{min, Vec2(min.x, max.y), max, Vec2(max.x, min.y)};
        for (size_t i = 0; i < uvs.size(); ++i) {
            const float along = uvs[i].x * kSides - float(side);
            const Vec2 outside = Lerp(outer[side], outer[side + 1], along);
            positions[i] = Lerp(outside, Lerp(inner[side], inner[side + 1], along), uvs[i].y);
            uvs[i] = PointIn(uv, uvs[i] + shift);
        }
        VertexTools::AddQuad(mesh, positions, GetColor(), uvs);
    };
    for (int side = 0; side < kSides; ++side) {
        ForEachUnwrapped(float(side) / kSides, float(side + 1) / kSides, flow.x, [&](float u0, float u1, float du) {
            ForEachUnwrapped(0, 1, flow.y, [&](float v0, float v1, float dv) {
                addPatch(side, {u0, v0}, {u1, v1}, {du, dv});
            });
        });
    }
}

void BackgroundAdapter::BuildMesh(UiMesh& mesh) {
    const Rect area = LocalRect();
    if (area.IsEmpty()) return;
    const UvRect uv = UseSprite(mesh, GetSprite());
    Vec2 cut{0};
    if (GetSprite()) {
        const Vec2 needed = area.Size() / GetSprite()->Size();
        cut = (1.0f - needed / std::max(needed.x, needed.y)) / 2.0f;
    }
    VertexTools::AddQuad(mesh, area.Min(), area.Max(), GetColor(), PointIn(uv, cut), PointIn(uv, 1.0f - cut));
}

}  // namespace tyrsk
