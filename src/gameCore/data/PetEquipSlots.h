#pragma once

#include "gameCore/data/regions/ItemRegion.h"

namespace tyrsk {

namespace pet {
struct tagPetInfo;
}

/// Fills one slot for each equipment position of a pet, or empties the slots when `pet` is null. If several pieces of
/// sEquip have the same position, the last one is used. Reuses existing slots.
void FillPetEquipSlots(ItemContainer& slots, const pet::tagPetInfo* pet);

}  // namespace tyrsk
