#include "gameCore/items/HeldItem.h"

#include "gameCore/data/GameItemGrid.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameProtocal/tyrsk/ItemRecords.h"

namespace tyrsk {

HeldItem::HeldItem(std::shared_ptr<GameItemGrid> filled) {
    if (!filled || filled->IsEmpty()) return;
    serial = filled->item()->n64_serial;
    slot = std::move(filled);
}

std::shared_ptr<GameItemGrid> HeldItem::Find() const {
    if (!slot || (!slot->IsEmpty() && slot->item()->n64_serial == serial)) return slot;
    return Cache<ItemRegion>().FindItem(slot->container, serial);
}

}  // namespace tyrsk
