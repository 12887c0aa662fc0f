#pragma once

#include "engine/render/Sprite.h"
#include "engine/ui/Graphic.h"

namespace engine {

/// The direction in which a growing fill amount reveals an image. The radial modes start at the top.
enum class FillMode { LeftToRight, RightToLeft, BottomToTop, TopToBottom, Clockwise, Anticlockwise };

/// Draws a sprite stretched over the box, nine-sliced when the sprite has a border. Draws nothing without a sprite; use
/// a Panel for a plain colour.
class Image : public Graphic {
public:
    const SpritePtr& GetSprite() const { return sprite; }
    void SetSprite(const SpritePtr& sprite);

    /// The fraction of the image that is drawn, from 0 to 1.
    float FillAmount() const { return fillAmount; }
    void SetFillAmount(float amount) { ChangeLook(fillAmount, Clamp01(amount)); }
    FillMode GetFillMode() const { return fillMode; }
    void SetFillMode(FillMode mode) { ChangeLook(fillMode, mode); }

    bool IsGrey() const { return grey; }
    void SetGrey(bool grey) { ChangeLook(this->grey, grey); }
    /// Whether the sprite keeps its aspect ratio: it is drawn centred, as large as fits into the box.
    bool KeepsAspect() const { return keepAspect; }
    void SetKeepAspect(bool keep) { ChangeLook(keepAspect, keep); }

    float PreferredWidth() const override { return sprite ? sprite->Size().x : 0; }
    float PreferredHeight(float) const override { return sprite ? sprite->Size().y : 0; }

protected:
    void BuildMesh(UiMesh& mesh) override;

    void AddSprite(UiMesh& mesh, Color color) const;
    void CutToFill(UiMesh& mesh) const;
    /// The part of the box that a linear fill covers; the whole box for a radial fill.
    Rect FilledRect() const;
    bool IsRadial() const { return fillMode == FillMode::Clockwise || fillMode == FillMode::Anticlockwise; }

private:
    SpritePtr sprite;
    float fillAmount = 1;
    FillMode fillMode = FillMode::LeftToRight;
    bool grey = false;
    bool keepAspect = false;
};

}  // namespace engine
