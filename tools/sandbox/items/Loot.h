#pragma once

#include "sandbox/items/Item.h"
#include "sandbox/world/Map.h"

namespace sandbox {

/// Lays an item on the ground near a point, until it is picked up or two minutes have passed. With an `owner` it is at
/// first for that role's family alone.
void DropItem(Map& map, Point near, const Item& item, const Role* owner = nullptr);

/// Far enough that the thrower does not pick it up again at once.
void ThrowAway(const Unit& thrower, const Item& item);

/// Rolls what a creature of that kind leaves behind, and drops it where the creature is. It must still be on its map.
void DropLoot(const Unit& creature, int32_t monsterId, const Role* owner);

}  // namespace sandbox
