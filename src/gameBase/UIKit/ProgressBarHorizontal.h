#pragma once

#include "engine/render/Sprite.h"
#include "engine/ui/Graphic.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// A nine-sliced sprite cut off at the fill amount, so that its caps keep their shape: `<SlicedBar>`.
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
