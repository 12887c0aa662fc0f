#pragma once

#include "engine/anim/AnimatorController.h"
#include "engine/anim/SkeletonData.h"

namespace support {

/// A swordsman of nine pieces, with the clips stand, walk, run, attack (0.5 s), cast (0.8 s), hurt and dead, and the
/// skins pink, brown and unarmed. Each call rasterises its own sprites, as another archive would.
engine::SkeletonDataPtr MakeTestFigure();

/// Drives it by the parameters and layers of a unit.
engine::AnimatorControllerPtr MakeTestController();

}  // namespace support
