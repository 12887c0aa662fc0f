#pragma once

#include "engine/render/DrawList.h"
#include "engine/scene/Values.h"

namespace engine {

ENUM_NAMES(BlendMode, Normal, Additive)

}  // namespace engine
