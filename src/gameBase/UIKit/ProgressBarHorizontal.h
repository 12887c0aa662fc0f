#pragma once

#include "engine/render/Sprite.h"
#include "engine/ui/Graphic.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// A progress bar: `<SlicedBar>`. Draws a nine-sliced sprite at full size and cuts it off at the fill amount, so that
/// the sprite is not squeezed.
class ProgressBarHorizontal : public Graphic {
public:
    float FillAmount() const { return mFillAmount; }
    void SetFillAmount(float amount) { ChangeLook(mFillAmount, Clamp01(amount)); }
    void SetSprite(const SpritePtr& value) { ChangeLook(sprite, value); }

private:
    DECLARED(ProgressBarHorizontal);
    void BuildMesh(UiMesh& mesh) override;

    SpritePtr sprite;
    float mFillAmount = 1;
};

}  // namespace tyrsk
