#pragma once

#include "gameCore/data/regions/ItemRegion.h"

namespace tyrsk {

namespace pet {
struct tagPetInfo;
}

/// Fills one slot for each position of a pet with the last piece of its sEquip that belongs there; null empties them.
/// Slots that exist already are kept.
void FillPetEquipSlots(ItemContainer& slots, const pet::tagPetInfo* pet);

}  // namespace tyrsk
