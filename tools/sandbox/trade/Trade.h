#pragma once

#include "sandbox/items/Inventory.h"

// What stalls and the market share.

namespace sandbox {

/// So long after a good is offered, a villager buys half of it, unless another player is online to do so.
constexpr float kSecondsUntilVillagerBuys = 20;
/// How many of so many pieces that is; none while there is another player.
int32_t VillagersShare(int32_t count);

/// Whether the item may be offered at that unit price.
bool MayOffer(const Item& item, int32_t price);
/// So many pieces of an item as they change hands, with a serial of their own.
Item PartOf(const Item& item, int32_t count);
/// Less the trade tax.
void PaySeller(Role& seller, int32_t coin, int64_t total);

}  // namespace sandbox
