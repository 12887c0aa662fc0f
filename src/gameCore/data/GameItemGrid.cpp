#include "gameCore/data/GameItemGrid.h"

#include <algorithm>

#include "Zevrin.CoreModule/Logger.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameProtocal/tyrsk/ItemRecords.h"

namespace tyrsk {

int64_t GameItemGrid::Identity() const {
    return item_ ? item_->n64_serial : 0;
}

void GameItemGrid::Init(std::shared_ptr<tagItem> item, std::shared_ptr<tagEquipSpec> es) {
    item_ = std::move(item);
    equipSpec_ = std::move(es);
    tmpl_ = item_ ? config::ItemTmpl::Find(item_->dw_data_id) : nullptr;
    if (item_ && !tmpl_) Logger::Error("未找到物品模板[{0}]", item_->dw_data_id);
}

void GameItemGrid::Init(const tagItem& item) {
    Init(std::make_shared<tagItem>(item), nullptr);
}

void GameItemGrid::Init(const tagEquip& equipItem) {
    Init(std::make_shared<tagItem>(equipItem.sItem), std::make_shared<tagEquipSpec>(equipItem.equipSpec));
}

void GameItemGrid::UpdateItem(const SItemInfoSync& sInfo) {
    if (!item_) return;
    item_->dwTreasureId = sInfo.dwTreasureId;
    item_->nUseTimes = sInfo.nUseTimes;
}

void GameItemGrid::UpdateEquip(const tagEquipSpec& es) {
    if (equipSpec_) *equipSpec_ = es;
}

int32_t GameItemGrid::Wear() const {
    return tmpl_ ? item_->nUseTimes / std::max(tmpl_->newnessToUse, 1) : 0;
}

int32_t GameItemGrid::maxDurability() const {
    return equipSpec_ ? equipSpec_->byMaxNewness : 0;
}

int32_t GameItemGrid::curDurability() const {
    return equipSpec_ && tmpl_ ? maxDurability() - Wear() : 0;
}

int32_t GameItemGrid::GetQuality() const {
    if (equipSpec_) return equipSpec_->byQuality;
    return tmpl_ ? tmpl_->glow : 0;
}

int32_t GameItemGrid::TryGetStrengthenLevel() const {
    return equipSpec_ ? equipSpec_->nLevel : 0;
}

bool GameItemGrid::IsExcellentEquip() const {
    return equipSpec_ && std::ranges::any_of(equipSpec_->sBestAtt.n16BestAttId, [](int16_t id) { return id != 0; });
}

bool GameItemGrid::IsHaveGem() const {
    return equipSpec_ && std::ranges::any_of(equipSpec_->dwHoleGemID, [](int32_t id) { return id > 0; });
}

int64_t GameItemGrid::Compare(const GameItemGrid& x, const GameItemGrid& y) {
    const auto id = [](const GameItemGrid& grid) -> int64_t { return grid.item_ ? grid.item_->dw_data_id : 0; };
    return id(x) - id(y);
}

int64_t GameItemGrid::CompareEquipRating(const GameItemGrid& item1, const GameItemGrid& item2) {
    const auto rating = [](const GameItemGrid& grid) -> int64_t {
        return grid.equipSpec_ ? grid.equipSpec_->nRating : 0;
    };
    return rating(item1) - rating(item2);
}

int32_t GameItemGrid::GetEquipPromotionPosType(std::span<const std::shared_ptr<GameItemGrid>> equipedItems) const {
    if (!tmpl_) return Constants::EEP_None;
    const auto exists = [&](int32_t slot) { return slot >= 0 && slot < std::ssize(equipedItems); };
    const auto outrates = [&](int32_t slot) {
        return exists(slot) && CompareEquipRating(*this, *equipedItems[slot]) > 0;
    };
    const auto improves = [&](int32_t slot) {
        return outrates(slot) || (exists(slot) && equipedItems[slot]->IsEmpty());
    };

    const int32_t pos = tmpl_->equip_position;
    if (tmpl_->isPetEquip == 1) return improves(pos - Constants::kPetEquipSlotType[0]) ? pos : Constants::EEP_None;
    if (pos == Constants::EEP_Wrist1 || pos == Constants::EEP_Finger1) {
        if (improves(pos)) return pos;
        return improves(pos + 1) ? pos + 1 : Constants::EEP_None;  // the second wrist or finger
    }
    return outrates(pos) ? pos : Constants::EEP_None;
}

}  // namespace tyrsk
