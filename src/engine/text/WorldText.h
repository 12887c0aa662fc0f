#pragma once

#include "engine/render/Renderer.h"
#include "engine/text/StyledText.h"

namespace engine {

/// What a frame reads of a text in the world. As a base class it lies next to the renderer's own fields.
struct DrawnText {
    Color color_;
    /// The font size in screen pixels for which the glyphs were made; 0 when they are out of date.
    float builtSize_ = 0;
    mutable Bounds bounds_;
    TextQuads glyphs_;
};

/// Rich text in the x/y plane of a node in the world: `<WorldText>`. Sizes are in points, as a sprite's are. The
/// alignments say which point of the text lies on the node's origin; lines break only where the text has a break.
///
/// Its glyphs lie on the interface's texture pages, so any number of texts on one sorting layer are one draw call.
/// Moving one allocates nothing.
class WorldText final : public Renderer, private DrawnText, public StyledText {
public:
    WorldText();

    const Color& GetColor() const { return color_; }
    void SetColor(const Color& color);

    /// In world units.
    Vec2 PreferredSize() const;

    Bounds LocalBounds() const override;
    void Draw(DrawList& list, const ScreenTransform& toScreen) override;
    void PrefetchForDraw() const override;

private:
    void OnTextChanged() override;
    void ForgetGlyphs();
    /// In points.
    Rect TextRect() const;
    void DrawUpright(DrawList& list, Vec2 origin) const;
};

}  // namespace engine
