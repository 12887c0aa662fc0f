#pragma once

#include "engine/render/Renderer.h"
#include "engine/render/Sprite.h"

namespace engine {

/// Draws a sprite in its node's x/y plane, with the sprite's pivot at the node. Sprite::kPointsPerWorldUnit sets the
/// scale.
class SpriteRenderer : public Renderer {
public:
    SpritePtr sprite;
    Color color;
    BlendMode blend = BlendMode::Normal;
    bool flipX = false;
    /// Stretches the sprite to this size in world units. Zero keeps its own size.
    Vec2 size{};
    /// The fraction of the sprite's height that is cut off at the bottom.
    float cutFoot = 0;

    Bounds LocalBounds() const override;
    void Draw(DrawList& list, const ScreenTransform& toScreen) override;

private:
    Rect Area() const;
};

}  // namespace engine
