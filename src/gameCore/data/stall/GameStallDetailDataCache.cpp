#include "gameCore/data/stall/GameStallDetailDataCache.h"

#include "gameConfigs/constants/ItemCodes.h"
#include "gameCore/data/DataCache.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameProtocal/tyrsk/ItemContainers.h"
#include "gameProtocal/tyrsk/Stall.h"

namespace tyrsk {
namespace {

constexpr size_t kItemsKept = 50;

}  // namespace

void GameStallDetailDataCache::UpdateItemDetailDataCache(const NET_G2C_ROLE_UPDATE_CONTYPE_ITEM& data) {
    if (itemDetailDataCache.size() > kItemsKept) Clear();
    const auto gridOf = [this](const tagItem& item) -> GameItemGrid& {
        auto& grid = itemDetailDataCache[item.n64_serial];
        if (!grid) grid = std::make_shared<GameItemGrid>(Constants::EICT_Stall, -1);
        return *grid;
    };
    for (const tagItem& item : data.byData) gridOf(item).Init(item);
    for (const tagEquip& equip : data.byEquip) gridOf(equip.sItem).Init(equip);
}

void GameStallDetailDataCache::UpdatePetDetailDataCache(const NET_G2C_NEW_STALL_PET_LIST& data) {
    for (const pet::tagPetInfo& info : data.sPet)
        petDetailDataCache[info.baseRole.dwId] = std::make_shared<pet::tagPetInfo>(info);
}

std::shared_ptr<GameItemGrid> GameStallDetailDataCache::GetItemDetailData(int64_t itemId) const {
    if (auto own = DataCache::Instance().FindBagItem(itemId)) return own;
    const auto found = itemDetailDataCache.find(itemId);
    return found == itemDetailDataCache.end() ? nullptr : found->second;
}

std::shared_ptr<pet::tagPetInfo> GameStallDetailDataCache::GetPetDetailData(int32_t petId) const {
    if (auto own = DataCache::Instance().GetPet(petId)) return own;
    const auto found = petDetailDataCache.find(petId);
    return found == petDetailDataCache.end() ? nullptr : found->second;
}

}  // namespace tyrsk
