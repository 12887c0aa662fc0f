/*
 * Stores the detail records from server messages by item serial or pet id, and answers lookups for
 * them. A lookup returns a shared pointer, so a caller can go on using a record after the cache
 * has dropped it.
 */
#include "gameCore/data/stall/GameStallDetailDataCache.h"

#include "gameConfigs/constants/ItemCodes.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/data/NewestRecords.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/data/regions/PetRegion.h"
#include "gameProtocal/tyrsk/ItemContainers.h"
#include "gameProtocal/tyrsk/Stall.h"

namespace tyrsk {
namespace {

/// The cache keeps at most this many items, and at most this many pets. This is enough for two full stalls.
constexpr size_t kRecordsKept = 200;

}  // namespace

void GameStallDetailDataCache::UpdateItemDetailDataCache(const NET_G2C_ROLE_UPDATE_CONTYPE_ITEM& data) {
    // Gets the grid kept under the item's serial, which the caller then fills. Equipment carries
    // its serial in the embedded `sItem`, so both kinds share one map and one limit.
    const auto gridOf = [this](const tagItem& item) -> GameItemGrid& {
        return KeepNewest(itemDetailDataCache, kRecordsKept, item.n64_serial, GameItemGrid(Constants::EICT_Stall, -1));
    };
    for (const tagItem& item : data.byData) gridOf(item).Init(item);
    for (const tagEquip& equip : data.byEquip) gridOf(equip.sItem).Init(equip);
}

void GameStallDetailDataCache::UpdatePetDetailDataCache(const NET_G2C_NEW_STALL_PET_LIST& data) {
    for (const pet::tagPetInfo& info : data.sPet)
        KeepNewest(petDetailDataCache, kRecordsKept, info.baseRole.dwId, info);
}

std::shared_ptr<GameItemGrid> GameStallDetailDataCache::GetItemDetailData(int64_t itemId) const {
    // The player's own record takes precedence over a cached one with the same id, so the cache
    // matters only for goods that the player does not hold.
    if (auto own = Cache<ItemRegion>().FindBagItem(itemId)) return own;
    const auto found = itemDetailDataCache.find(itemId);
    return found == itemDetailDataCache.end() ? nullptr : found->second;
}

std::shared_ptr<pet::tagPetInfo> GameStallDetailDataCache::GetPetDetailData(int32_t petId) const {
    if (auto own = Cache<PetRegion>().GetPet(petId)) return own;
    const auto found = petDetailDataCache.find(petId);
    return found == petDetailDataCache.end() ? nullptr : found->second;
}

}  // namespace tyrsk
