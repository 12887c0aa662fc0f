#pragma once

#include "engine/render/Renderer.h"
#include "engine/text/StyledText.h"

namespace engine {

/// The members of WorldText that are read in each frame. They are in a base class, so that they are next to the
/// renderer's own fields in memory.
struct DrawnText {
    Color color;
    /// The font size in screen pixels for which the glyphs were built; 0 when they are out of date.
    float builtSize = 0;
    mutable Bounds bounds;
    TextQuads glyphs;
};

/// Rich text in the x/y plane of a node in the world: `<WorldText>`. Sizes are in points, like those of sprites. The
/// alignments decide which point of the text is at the node's origin. Lines break only where the text has a line break.
///
/// The glyphs are on the interface's texture pages, so all texts on one sorting layer can share one draw call. Moving a
/// text allocates no memory.
class WorldText final : public Renderer, private DrawnText, public StyledText {
public:
    WorldText();

    const Color& GetColor() const { return color; }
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
