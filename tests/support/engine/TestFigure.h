#pragma once

#include "engine/anim/AnimatorController.h"
#include "engine/anim/SkeletonData.h"

namespace support {

/// Creates a swordsman of nine parts. He has the clips stand, walk, run, attack (0.5 s), cast (0.8 s), hurt and dead,
/// and the skins pink, brown and unarmed. Each call creates new sprites, as if the figure came from another archive.
engine::SkeletonDataPtr MakeTestFigure();

/// Creates an animator controller for the test figure, with the parameters and layers that units use.
engine::AnimatorControllerPtr MakeTestController();

}  // namespace support
