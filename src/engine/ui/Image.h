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
    const SpritePtr& GetSprite() const { return sprite_; }
    void SetSprite(const SpritePtr& sprite);

    /// The fraction of the image that is drawn, from 0 to 1.
    float FillAmount() const { return fillAmount_; }
    void SetFillAmount(float amount) { ChangeLook(fillAmount_, Clamp01(amount)); }
    FillMode GetFillMode() const { return fillMode_; }
    void SetFillMode(FillMode mode) { ChangeLook(fillMode_, mode); }

    bool IsGrey() const { return grey_; }
    void SetGrey(bool grey) { ChangeLook(grey_, grey); }
    /// Whether the sprite keeps its aspect ratio: it is drawn centred, as large as fits into the box.
    bool KeepsAspect() const { return keepAspect_; }
    void SetKeepAspect(bool keep) { ChangeLook(keepAspect_, keep); }

    float PreferredWidth() const override { return sprite_ ? sprite_->Size().x : 0; }
    float PreferredHeight(float) const override { return sprite_ ? sprite_->Size().y : 0; }

protected:
    void BuildMesh(UiMesh& mesh) override;

    void AddSprite(UiMesh& mesh, Color color) const;
    void CutToFill(UiMesh& mesh) const;
    /// The part of the box that a linear fill covers; the whole box for a radial fill.
    Rect FilledRect() const;
    bool IsRadial() const { return fillMode_ == FillMode::Clockwise || fillMode_ == FillMode::Anticlockwise; }

private:
    SpritePtr sprite_;
    float fillAmount_ = 1;
    FillMode fillMode_ = FillMode::LeftToRight;
    bool grey_ = false;
    bool keepAspect_ = false;
};

}  // namespace engine
