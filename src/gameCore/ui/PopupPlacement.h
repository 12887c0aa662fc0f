#pragma once

#include "engine/scene/Math.h"
#include "gameBase/Prelude.h"

namespace engine {
class Box;
}

namespace tyrsk {

/// Returns the pivot that makes a panel at `screenPoint` extend towards the middle of the screen.
Vec2 PivotTowardsMiddle(Vec2 screenPoint);

/// Returns the corner of `src` where a panel with this pivot lies beside `src`, with their top or bottom edges aligned.
Vec2 PointBeside(const Box& src, Vec2 pivot);

/// Moves `panel` so that its pivot is at `screenPoint`. The panel must be anchored at the centre of its parent.
void PlacePopup(Box& panel, Vec2 screenPoint, Vec2 pivot);

/// Sets the panel's height, and moves the panel up or down to keep it within its parent. The panel must be anchored at
/// the centre of its parent.
void FitPopupVertically(Box& panel, float height);

}  // namespace tyrsk
