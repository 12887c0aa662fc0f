#pragma once

#include "sandbox/world/Map.h"

namespace sandbox {

/// A creature that fights like the map's own, but does not return once it has been killed.
Creature& Summon(Map& map, const config::MonsterTmpl& kind, Point at);
/// Off its map without a death or a reward. It returns as a killed one does.
void TakeAway(Creature& creature);

}  // namespace sandbox
