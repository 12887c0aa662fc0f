#pragma once

#include "engine/scene/Math.h"
#include "gameBase/Prelude.h"

namespace engine {
class Box;
}

namespace tyrsk {

/// The pivot with which a panel at this point opens towards the middle of the screen.
Vec2 PivotTowardsMiddle(Vec2 screenPoint);

/// The corner of `src` at which a panel with that pivot stands beside it, level with its outer edge.
Vec2 PointBeside(const Box& src, Vec2 pivot);

/// Puts the pivot of `panel`, which is anchored at the centre of its parent, at a screen point.
void PlacePopup(Box& panel, Vec2 screenPoint, Vec2 pivot);

/// Gives such a panel its height, and moves it up or down as far as it takes to stay within its parent.
void FitPopupVertically(Box& panel, float height);

}  // namespace tyrsk
