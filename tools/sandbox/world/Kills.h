#pragma once

#include "sandbox/world/Creature.h"
#include "sandbox/world/Role.h"

namespace sandbox {

/// Raised when a family has killed a creature. Gathering a resource also kills it. The creature is still on its map.
struct CreatureKilled {
    Role& leader;
    Creature& creature;
};

}  // namespace sandbox
