/*
 * Draws a sprite or plain quad at full width and cuts the mesh at the fill position.
 */
#include "gameBase/UIKit/ProgressBarHorizontal.h"

#include "engine/assets/AssetValue.h"
#include "engine/scene/Declare.h"

namespace tyrsk {

COMPONENT(ProgressBarHorizontal, Graphic) {
    FIELD(sprite);
    PROPERTY(fillAmount, FillAmount, SetFillAmount);
}

void ProgressBarHorizontal::BuildMesh(UiMesh& mesh) {
    if (mFillAmount <= 0) return;
    const Rect area = LocalRect();
    if (sprite) {
        mesh.AddSprite(*sprite, area, Color32::From(GetColor()));
    } else {
        mesh.AddQuad(area, Color32::From(GetColor()));
    }
    // Keeps the part left of the limit: x = -50, width 100 and fill 0.25 cut at -25.
    if (mFillAmount < 1) mesh.Cut({-1, 0}, -(area.x + area.width * mFillAmount));
}

}  // namespace tyrsk
