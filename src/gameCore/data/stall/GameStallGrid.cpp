/*
 * Fills one stall slot, either from a server message or from an item or pet of the player. Each
 * Init passes through Offer, which resets the slot and sets the id, count and price, and then adds
 * the template and the details. Details missing from a message come from GameStallDetailDataCache,
 * or from the role data for the player's own pets.
 */
#include "gameCore/data/stall/GameStallGrid.h"

#include "Zevrin.CoreModule/Logger.h"
#include "gameConfigs/tables/HeroQualification.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameConfigs/tables/MonsterTmpl.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/data/stall/GameStallData.h"
#include "gameCore/data/stall/GameStallDetailDataCache.h"
#include "gameProtocal/tyrsk/Stall.h"

namespace tyrsk {
namespace {

// Goes from the kind to its hero row, and from there to the monster template. Only a missing hero
// row is logged.
const config::MonsterTmpl* PetTemplate(int32_t kind) {
    if (const auto* hero = config::HeroQualification::Find(kind))
        return config::MonsterTmpl::Find(hero->indexMonsterId);
    Logger::Error("未在英雄表找到该条数据:{0}", kind);
    return nullptr;
}

}  // namespace

void GameStallGrid::Offer(int64_t id, int32_t count, int32_t currency, int32_t unitPrice) {
    // Clearing first removes the template and details of the previous offer, so the callers need
    // to set only what applies to their kind.
    Clear();
    itemOrPetId = id;
    itemNum = count;
    priceType = currency;
    price = unitPrice;
}

void GameStallGrid::Init(const tagNewStallData& d) {
    Offer(d.n64Serial, d.n16Count, d.nCurrencyType, d.n32YuanBao);
    if (gridType == GridType::item) {
        tmpl = config::ItemTmpl::Find(d.dwItemID);
        return InitStrengthenLevel();
    }

    petTmpl = PetTemplate(d.dwItemID);
    // In another player's stall the level can stay 0 until the detail record arrives and
    // RefreshAllPetsLevel is called.
    if (!stallData.IsPlayerSelfStallData) return InitPetLevel();
    if (const auto role = Cache<RoleRegion>().GetRoleData(PetId()); role && !IsEmpty()) petLevel = role->nLevel;
}

void GameStallGrid::Init(const GameItemGrid& itemGrid, int32_t currency, int32_t unitPrice) {
    if (itemGrid.IsEmpty()) return Clear();
    Offer(itemGrid.item()->n64_serial, itemGrid.item()->n16Num, currency, unitPrice);
    tmpl = itemGrid.tmpl();
    itemStrengthenLevel = itemGrid.TryGetStrengthenLevel();
    quality = itemGrid.GetQuality();
}

void GameStallGrid::Init(const BaseRoleSync& petData, int32_t currency, int32_t unitPrice) {
    Offer(petData.dwId, 1, currency, unitPrice);
    petTmpl = PetTemplate(petData.dwTypeId);
    petLevel = petData.nLevel;
}

void GameStallGrid::InitStrengthenLevel() {
    const auto detail = IsEmpty() ? nullptr : GameStallDetailDataCache::Instance().GetItemDetailData(itemOrPetId);
    // Without a record the values go back to 0 instead of keeping the old ones.
    itemStrengthenLevel = detail ? detail->TryGetStrengthenLevel() : 0;
    quality = detail ? detail->GetQuality() : 0;
}

void GameStallGrid::InitPetLevel() {
    const auto detail = IsEmpty() ? nullptr : GameStallDetailDataCache::Instance().GetPetDetailData(PetId());
    petLevel = detail ? detail->baseRole.nLevel : 0;
}

void GameStallGrid::Clear() {
    itemOrPetId = 0;
    tmpl = nullptr;
    petTmpl = nullptr;
    priceType = price = itemNum = 0;
    itemStrengthenLevel = quality = petLevel = 0;
}

}  // namespace tyrsk
