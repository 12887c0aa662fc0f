#pragma once

#include "engine/ui/Image.h"

namespace engine {

/// Draws a rounded rectangle, pill or circle in the graphic's colour, with an optional gradient, border and glow. It
/// needs no sprite. If it has one, the sprite is drawn on top, without the graphic's colour.
class Panel : public Image {
public:
    float Radius() const { return radius_; }
    void SetRadius(float radius) { ChangeLook(radius_, radius); }

    /// The colour at the bottom edge, for a gradient. Clear, the default, means no gradient.
    const Color& BottomColor() const { return bottomColor_; }
    void SetBottomColor(const Color& color) { ChangeLook(bottomColor_, color); }

    /// Clear, the default, means no border.
    const Color& BorderColor() const { return borderColor_; }
    void SetBorderColor(const Color& color) { ChangeLook(borderColor_, color); }
    float BorderWidth() const { return borderWidth_; }
    void SetBorderWidth(float width) { ChangeLook(borderWidth_, width); }

    /// A halo around the shape. In a dark colour it looks like a shadow. Clear, the default, means no glow.
    const Color& GlowColor() const { return glowColor_; }
    void SetGlowColor(const Color& color) { ChangeLook(glowColor_, color); }
    float GlowWidth() const { return glowWidth_; }
    void SetGlowWidth(float width) { ChangeLook(glowWidth_, width); }

    bool Covers(Vec2 point) const override;

protected:
    void BuildMesh(UiMesh& mesh) override;

private:
    float radius_ = 0;
    Color bottomColor_ = Color::kClear;
    Color borderColor_ = Color::kClear;
    float borderWidth_ = 1;
    Color glowColor_ = Color::kClear;
    float glowWidth_ = 8;
};

}  // namespace engine
