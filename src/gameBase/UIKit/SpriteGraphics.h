#pragma once

#include "engine/ui/Image.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// A sprite at its own size with its pivot on the node, whatever the size of the box.
class UISpriteImage : public Graphic {
public:
    void SetSprite(const SpritePtr& value) { ChangeLook(sprite, value); }
    void SetZoom(float zoom) { ChangeLook(m_Zoom, zoom); }

private:
    DECLARED(UISpriteImage);
    void BuildMesh(UiMesh& mesh) override;

    float m_Zoom = 1;
    SpritePtr sprite;
};

/// A frame around which the sprite runs once, a quarter to a side, with its bottom edge outermost.
class BorderImage : public Image {
public:
    int borderThickness = 5;
    /// Sprite lengths a second: around the frame, and across it.
    float flowSpeedX = 1;
    float flowSpeedY = 0;

private:
    void OnUpdate() override;
    void BuildMesh(UiMesh& mesh) override;

    Vec2 flow{0};
};

/// Covers its box with the sprite in its own proportions, cutting the overflow equally on both sides.
class BackgroundAdapter : public Image {
private:
    void BuildMesh(UiMesh& mesh) override;
};

}  // namespace tyrsk
