#pragma once

#include "engine/ui/Image.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Draws a sprite in its own size, with its pivot at the node. Ignores the size of the box.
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

/// Draws a frame along the edges of the box. The sprite runs once around the frame, one quarter on each side, with its
/// bottom edge outside.
class BorderImage : public Image {
public:
    int borderThickness = 5;
    /// Scroll speed in sprite lengths per second: X along the frame, Y across it.
    float flowSpeedX = 1;
    float flowSpeedY = 0;

private:
    void OnUpdate() override;
    void BuildMesh(UiMesh& mesh) override;

    Vec2 flow{0};
};

/// Fills its box with the sprite without distorting it. Cuts off what does not fit, equally on both sides.
class BackgroundAdapter : public Image {
private:
    void BuildMesh(UiMesh& mesh) override;
};

}  // namespace tyrsk
