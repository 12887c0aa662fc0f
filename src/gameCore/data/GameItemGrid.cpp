#include "gameCore/data/GameItemGrid.h"

#include <algorithm>

#include "Zevrin.CoreModule/Logger.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameProtocal/tyrsk/ItemRecords.h"

namespace tyrsk {

int64_t GameItemGrid::Identity() const {
    return mItem ? mItem->n64_serial : 0;
}

void GameItemGrid::Init(std::shared_ptr<tagItem> item, std::shared_ptr<tagEquipSpec> es) {
    mItem = std::move(item);
    mEquipSpec = std::move(es);
    mTmpl = mItem ? config::ItemTmpl::Find(mItem->dw_data_id) : nullptr;
    if (mItem && !mTmpl) Logger::Error("未找到物品模板[{0}]", mItem->dw_data_id);
}

void GameItemGrid::Init(const tagItem& item) {
    Init(std::make_shared<tagItem>(item), nullptr);
}

void GameItemGrid::Init(const tagEquip& equipItem) {
    Init(std::make_shared<tagItem>(equipItem.sItem), std::make_shared<tagEquipSpec>(equipItem.equipSpec));
}

void GameItemGrid::UpdateItem(const SItemInfoSync& sInfo) {
    if (!mItem) return;
    mItem->dwTreasureId = sInfo.dwTreasureId;
    mItem->nUseTimes = sInfo.nUseTimes;
}

void GameItemGrid::UpdateEquip(const tagEquipSpec& es) {
    if (mEquipSpec) *mEquipSpec = es;
}

int32_t GameItemGrid::Wear() const {
    return mTmpl ? mItem->nUseTimes / std::max(mTmpl->newnessToUse, 1) : 0;
}

int32_t GameItemGrid::maxDurability() const {
    return mEquipSpec ? mEquipSpec->byMaxNewness : 0;
}

int32_t GameItemGrid::curDurability() const {
    return mEquipSpec && mTmpl ? maxDurability() - Wear() : 0;
}

int32_t GameItemGrid::GetQuality() const {
    if (mEquipSpec) return mEquipSpec->byQuality;
    return mTmpl ? mTmpl->glow : 0;
}

int32_t GameItemGrid::TryGetStrengthenLevel() const {
    return mEquipSpec ? mEquipSpec->nLevel : 0;
}

bool GameItemGrid::IsExcellentEquip() const {
    return mEquipSpec && std::ranges::any_of(mEquipSpec->sBestAtt.n16BestAttId, [](int16_t id) { return id != 0; });
}

bool GameItemGrid::IsHaveGem() const {
    return mEquipSpec && std::ranges::any_of(mEquipSpec->dwHoleGemID, [](int32_t id) { return id > 0; });
}

int64_t GameItemGrid::Compare(const GameItemGrid& x, const GameItemGrid& y) {
    const auto id = [](const GameItemGrid& grid) -> int64_t { return grid.mItem ? grid.mItem->dw_data_id : 0; };
    return id(x) - id(y);
}

int64_t GameItemGrid::CompareEquipRating(const GameItemGrid& item1, const GameItemGrid& item2) {
    const auto rating = [](const GameItemGrid& grid) -> int64_t {
        return grid.mEquipSpec ? grid.mEquipSpec->nRating : 0;
    };
    return rating(item1) - rating(item2);
}

int32_t GameItemGrid::GetEquipPromotionPosType(std::span<const std::shared_ptr<GameItemGrid>> equipedItems) const {
    if (!mTmpl) return Constants::EEP_None;
    const auto exists = [&](int32_t slot) { return slot >= 0 && slot < std::ssize(equipedItems); };
    const auto outrates = [&](int32_t slot) {
        return exists(slot) && CompareEquipRating(*this, *equipedItems[slot]) > 0;
    };
    const auto improves = [&](int32_t slot) {
        return outrates(slot) || (exists(slot) && equipedItems[slot]->IsEmpty());
    };

    const int32_t pos = mTmpl->equip_position;
    if (mTmpl->isPetEquip == 1) return improves(pos - Constants::kPetEquipSlotType[0]) ? pos : Constants::EEP_None;
    if (pos == Constants::EEP_Wrist1 || pos == Constants::EEP_Finger1) {
        if (improves(pos)) return pos;
        return improves(pos + 1) ? pos + 1 : Constants::EEP_None;  // the other hand
    }
    return outrates(pos) ? pos : Constants::EEP_None;
}

}  // namespace tyrsk
