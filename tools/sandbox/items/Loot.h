#pragma once

#include "sandbox/items/Item.h"
#include "sandbox/world/Map.h"

namespace sandbox {

/// Puts an item on the ground near a point. It disappears after two minutes. If there is an `owner`, only the owner's
/// family can pick it up in the first minute.
void DropItem(Map& map, Point near, const Item& item, const Role* owner = nullptr);

/// Throws an item away, if possible so far that the thrower does not pick it up again at once.
void ThrowAway(const Unit& thrower, const Item& item);

/// Chooses at random what a creature of this kind leaves behind, and puts it on the ground near the creature. The
/// creature must still be on its map.
void DropLoot(const Unit& creature, int32_t monsterId, const Role* owner);

}  // namespace sandbox
