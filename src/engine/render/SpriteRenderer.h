#pragma once

#include "engine/render/Renderer.h"
#include "engine/render/Sprite.h"

namespace engine {

/// A sprite in its node's x/y plane with its pivot on the node, at Sprite::kPointsPerWorldUnit.
class SpriteRenderer : public Renderer {
public:
    SpritePtr sprite;
    Color color;
    BlendMode blend = BlendMode::Normal;
    bool flipX = false;
    /// Stretches the sprite to this many world units; zero leaves it its own size.
    Vec2 size{};
    /// The share of its height, from the lower edge, that is left out.
    float cutFoot = 0;

    Bounds LocalBounds() const override;
    void Draw(DrawList& list, const ScreenTransform& toScreen) override;

private:
    Rect Area() const;
};

}  // namespace engine
