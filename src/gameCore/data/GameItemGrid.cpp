/*
 * Holds the state of one item slot and answers questions about it, such as durability, quality and
 * whether the piece beats worn equipment. The other Init overloads and Clear go through the Init
 * that takes pointers, which sets item, equipment data and template together. Therefore a template
 * implies an item, and the getters need to test only the pointer they depend on.
 */
#include "gameCore/data/GameItemGrid.h"

#include <algorithm>

#include "Zevrin.CoreModule/Logger.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameProtocal/tyrsk/ItemRecords.h"

namespace tyrsk {

int64_t GameItemGrid::Identity() const {
    return heldItem ? heldItem->n64_serial : 0;
}

void GameItemGrid::Init(std::shared_ptr<tagItem> item, std::shared_ptr<tagEquipSpec> es) {
    heldItem = std::move(item);
    heldSpec = std::move(es);
    itemTmpl = heldItem ? config::ItemTmpl::Find(heldItem->dw_data_id) : nullptr;
    if (heldItem && !itemTmpl) Logger::Error("未找到物品模板[{0}]", heldItem->dw_data_id);
}

void GameItemGrid::Init(const tagItem& item) {
    Init(std::make_shared<tagItem>(item), nullptr);
}

void GameItemGrid::Init(const tagEquip& equipItem) {
    Init(std::make_shared<tagItem>(equipItem.sItem), std::make_shared<tagEquipSpec>(equipItem.equipSpec));
}

// Writes into the shared record, so other holders of it see the change. The template stays,
// because the item's id does not change here.
void GameItemGrid::UpdateItem(const SItemInfoSync& sInfo) {
    if (!heldItem) return;
    heldItem->dwTreasureId = sInfo.dwTreasureId;
    heldItem->nUseTimes = sInfo.nUseTimes;
}

void GameItemGrid::UpdateEquip(const tagEquipSpec& es) {
    if (heldSpec) *heldSpec = es;
}

int32_t GameItemGrid::Wear() const {
    // Whole points only: 250 uses at 100 uses per point give 2. The max avoids a division by zero
    // when the template has 0.
    return itemTmpl ? heldItem->nUseTimes / std::max(itemTmpl->newnessToUse, 1) : 0;
}

int32_t GameItemGrid::maxDurability() const {
    return heldSpec ? heldSpec->byMaxNewness : 0;
}

int32_t GameItemGrid::curDurability() const {
    return heldSpec && itemTmpl ? maxDurability() - Wear() : 0;
}

int32_t GameItemGrid::GetQuality() const {
    if (heldSpec) return heldSpec->byQuality;
    return itemTmpl ? itemTmpl->glow : 0;
}

int32_t GameItemGrid::TryGetStrengthenLevel() const {
    return heldSpec ? heldSpec->nLevel : 0;
}

bool GameItemGrid::IsExcellentEquip() const {
    return heldSpec && std::ranges::any_of(heldSpec->sBestAtt.n16BestAttId, [](int16_t id) { return id != 0; });
}

bool GameItemGrid::IsHaveGem() const {
    return heldSpec && std::ranges::any_of(heldSpec->dwHoleGemID, [](int32_t id) { return id > 0; });
}

int64_t GameItemGrid::Compare(const GameItemGrid& x, const GameItemGrid& y) {
    const auto id = [](const GameItemGrid& grid) -> int64_t { return grid.heldItem ? grid.heldItem->dw_data_id : 0; };
    // The ids are widened to 64 bits first, so the subtraction cannot overflow.
    return id(x) - id(y);
}

int64_t GameItemGrid::CompareEquipRating(const GameItemGrid& item1, const GameItemGrid& item2) {
    const auto rating = [](const GameItemGrid& grid) -> int64_t { return grid.heldSpec ? grid.heldSpec->nRating : 0; };
    return rating(item1) - rating(item2);
}

// Entries of `equipedItems` must not be null; an empty slot is a grid without an item. Slots
// outside the span never count as a better place.
int32_t GameItemGrid::GetEquipPromotionPosType(std::span<const std::shared_ptr<GameItemGrid>> equipedItems) const {
    if (!itemTmpl) return Constants::EEP_None;
    const auto exists = [&](int32_t slot) { return slot >= 0 && slot < std::ssize(equipedItems); };
    const auto outrates = [&](int32_t slot) {
        return exists(slot) && CompareEquipRating(*this, *equipedItems[slot]) > 0;
    };
    // An empty slot is enough here, even for a piece rated 0. The plain comparison in `outrates`
    // treats an empty slot as rating 0, so such a piece would fail.
    const auto improves = [&](int32_t slot) {
        return outrates(slot) || (exists(slot) && equipedItems[slot]->IsEmpty());
    };

    const int32_t pos = itemTmpl->equip_position;
    // Pet positions start at kPetEquipSlotType[0] while the span starts at 0, so the offset is
    // removed for the lookup only; the result is the full position.
    if (itemTmpl->isPetEquip == 1) return improves(pos - Constants::kPetEquipSlotType[0]) ? pos : Constants::EEP_None;
    if (pos == Constants::EEP_Wrist1 || pos == Constants::EEP_Finger1) {
        if (improves(pos)) return pos;
        return improves(pos + 1) ? pos + 1 : Constants::EEP_None;  // the second wrist or finger
    }
    return outrates(pos) ? pos : Constants::EEP_None;
}

}  // namespace tyrsk
