#pragma once

#include "sandbox/world/Creature.h"
#include "sandbox/world/Role.h"

namespace sandbox {

/// A family has killed a monster or gathered a resource. The creature still lies on its map.
struct CreatureKilled {
    Role& leader;
    Creature& creature;
};

}  // namespace sandbox
