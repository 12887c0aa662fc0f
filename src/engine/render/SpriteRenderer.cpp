#include "engine/render/SpriteRenderer.h"

#include <utility>

#include "engine/assets/AssetValue.h"
#include "engine/layout/Element.h"
#include "engine/render/BlendModeNames.h"
#include "engine/scene/Declare.h"

namespace engine {

COMPONENT(SpriteRenderer, Renderer) {
    FIELD(sprite, color, blend, flipX, size, cutFoot);
}

ELEMENT(Sprite) {
    element.Add<SpriteRenderer>();
}

Bounds SpriteRenderer::LocalBounds() const {
    return sprite ? Bounds::Of(Area()) : Bounds{};
}

void SpriteRenderer::Draw(DrawList& list, const ScreenTransform& toScreen) {
    if (!sprite) return;
    UvRect uv = sprite->OuterUv();
    if (flipX) std::swap(uv.left, uv.right);
    uv.bottom += (uv.top - uv.bottom) * cutFoot;
    toScreen.WriteQuad(list.AddQuads(&sprite->GetTexture(), 1, blend), Area(), uv, Color32::From(color));
}

Rect SpriteRenderer::Area() const {
    const Vec2 extent = size == Vec2{} ? sprite->Size() / Sprite::kPointsPerWorldUnit : size;
    const Vec2 pivot = sprite->Pivot();
    return {-(flipX ? 1 - pivot.x : pivot.x) * extent.x, (cutFoot - pivot.y) * extent.y, extent.x,
            (1 - cutFoot) * extent.y};
}

}  // namespace engine
