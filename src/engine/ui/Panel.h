#pragma once

#include "engine/ui/Image.h"

namespace engine {

/// Draws a rounded rectangle, pill or circle in the graphic's colour, with an optional gradient, border and glow. It
/// needs no sprite. If it has one, the sprite is drawn on top, without the graphic's colour.
class Panel : public Image {
public:
    float Radius() const { return radius; }
    void SetRadius(float radius) { ChangeLook(this->radius, radius); }

    /// The colour at the bottom edge, for a gradient. Clear, the default, means no gradient.
    const Color& BottomColor() const { return bottomColor; }
    void SetBottomColor(const Color& color) { ChangeLook(bottomColor, color); }

    /// Clear, the default, means no border.
    const Color& BorderColor() const { return borderColor; }
    void SetBorderColor(const Color& color) { ChangeLook(borderColor, color); }
    float BorderWidth() const { return borderWidth; }
    void SetBorderWidth(float width) { ChangeLook(borderWidth, width); }

    /// A halo around the shape. In a dark colour it looks like a shadow. Clear, the default, means no glow.
    const Color& GlowColor() const { return glowColor; }
    void SetGlowColor(const Color& color) { ChangeLook(glowColor, color); }
    float GlowWidth() const { return glowWidth; }
    void SetGlowWidth(float width) { ChangeLook(glowWidth, width); }

    bool Covers(Vec2 point) const override;

protected:
    void BuildMesh(UiMesh& mesh) override;

private:
    float radius = 0;
    Color bottomColor = Color::kClear;
    Color borderColor = Color::kClear;
    float borderWidth = 1;
    Color glowColor = Color::kClear;
    float glowWidth = 8;
};

}  // namespace engine
