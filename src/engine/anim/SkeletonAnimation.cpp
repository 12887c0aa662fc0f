#include "engine/anim/SkeletonAnimation.h"

#include "engine/assets/AssetValue.h"
#include "engine/layout/Element.h"
#include "engine/scene/Declare.h"

namespace engine {

COMPONENT(SkeletonAnimation, Renderer) {
    PROPERTY(data, GetSkeletonData, SetSkeletonData);
    FIELD_AS(skin, skeleton_.startingSkin);
    FIELD_AS(animation, skeleton_.startingAnimation);
    FIELD_AS(color, skeleton_.color);
    FIELD_AS(grey, skeleton_.grey);
    FIELD_AS(timeScale, skeleton_.timeScale);
}

ELEMENT(Skeleton) {
    element.Add<SkeletonAnimation>();
}

Bounds SkeletonAnimation::LocalBounds() const {
    const SkeletonData* data = skeleton_.Data().get();
    if (!data) return {};
    return {data->bounds.min / Sprite::kPointsPerWorldUnit, data->bounds.max / Sprite::kPointsPerWorldUnit};
}

void SkeletonAnimation::Draw(DrawList& list, const ScreenTransform& toScreen) {
    const ScreenTransform figure = toScreen.Scaled(1 / Sprite::kPointsPerWorldUnit);
    if (opacity < 1) list.BeginFadedGroup(opacity);
    skeleton_.ForEachPiece([&](const Sprite& sprite, const Frame2D& frame, Color32 color, BlendMode blend) {
        const std::array<Vec2, 4> corners = frame.Corners(sprite.Bounds());
        const UvRect& uv = sprite.OuterUv();
        Vertex* quad = list.AddQuads(&sprite.GetTexture(), 1, blend);
        quad[0] = {figure(corners[0]), {uv.left, uv.bottom}, color};
        quad[1] = {figure(corners[1]), {uv.left, uv.top}, color};
        quad[2] = {figure(corners[2]), {uv.right, uv.top}, color};
        quad[3] = {figure(corners[3]), {uv.right, uv.bottom}, color};
    });
    if (opacity < 1) list.EndFadedGroup();
}

void SkeletonAnimation::OnCreate() {
    skeleton_.Initialize();
}

void SkeletonAnimation::OnEnable() {
    Renderer::OnEnable();
    StartPlaying();
}

void SkeletonAnimation::OnDisable() {
    Renderer::OnDisable();
    StopPlaying();
}

}  // namespace engine
