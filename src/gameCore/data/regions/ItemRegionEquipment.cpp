/*
 * Changes single pieces of equipment, compares a piece with the worn ones, prices repairs and
 * picks bag items to recycle. A change finds its slot by role and serial, writes into the slot's
 * equipment data and then notifies; without a matching piece it changes nothing. Comparisons use
 * the worn container or, for pet equipment, temporary slots built from the fighting pet's record.
 * The repair and recycling functions change no slot: they compute, report a mark or send a
 * request.
 */
#include "gameCore/data/regions/ItemRegion.h"

#include <algorithm>
#include <cstdlib>

#include "Zevrin.CoreModule/Logger.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/data/GameEvents.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/data/PetEquipSlots.h"
#include "gameCore/data/Route.h"
#include "gameCore/data/regions/PetRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/data/regions/SkillRegion.h"
#include "gameCore/data/settings/PlayerSetting.h"
#include "gameProtocal/tyrsk/ItemContainers.h"
#include "gameProtocal/tyrsk/equip/Equip.h"
#include "gameProtocal/tyrsk/pet/Pet.h"

namespace tyrsk {

namespace {

constexpr const char* kEquipChangeLine = "角色:{0}, 装备id:{1}, 经验:{2}";

void ReportRepair(bool isNeeded) {
    // Both entries get the same state, so a change here cannot leave one of them behind.
    for (const char* key : {"RoleView.Equip", "RoleView.Repair"}) Raise(RedpointChanged{key, isNeeded});
}

bool IsPetEquip(const GameItemGrid& grid) {
    return grid.tmpl() && grid.tmpl()->isPetEquip == 1;
}

}  // namespace

// Changes to a piece of equipment

std::shared_ptr<GameItemGrid> ItemRegion::FindWornEquip(int32_t roleId, int64_t serial) const {
    const auto grid = FindItem(Constants::EICT_Equip, serial, roleId);
    // Insists on equipment data, which lets the callers use equipSpec() without a check.
    return grid && grid->equipSpec() ? grid : nullptr;
}

void ItemRegion::ChangeEquip(const NET_SIS_equip_change& data) {
    // The piece need not be worn, so all containers are searched. A failed search is logged there.
    const auto grid = FindItemInAllContainers(data.n64_serial, data.dwRoleId);
    if (!grid) return;
    grid->UpdateEquip(data.equipSpec);
    OnItemChanged(*grid);
}

void ItemRegion::ChangedFaBaoAttackSet(const equip::NET_S2C_MagicWeaponAttack& data) {
    const auto grid = FindWornEquip(data.nRoleId, data.n64EquipId);
    if (!grid) return;
    tagEquipSpec& spec = *grid->equipSpec();
    spec.byMagicAttackTYpe = data.byMagicAttackTYpe;
    spec.byUseMagicHp = data.byUseMagicHp;
    spec.byUseMagicMp = data.byUseMagicMp;
    spec.byUseMagicSpirit = data.byUseMagicSpirit;
    // The item listeners are not notified, so a view of these settings must handle this event.
    Raise(TreasureSettingsChanged{});
}

void ItemRegion::OnEquipGemExchange(const equip::NET_SIS_gem_exchange& data) {
    // Only the result code is used. No slot changes here.
    routes::RefusedAboveZero("E_Inlay", data.nError);
}

void ItemRegion::ChangeEquipAutoDevelop(int32_t roleId, int64_t n64EquipId, bool result) {
    const auto grid = FindWornEquip(roleId, n64EquipId);
    if (!grid) return;
    Logger::Debug(kEquipChangeLine, roleId, n64EquipId, result);
    grid->equipSpec()->bAutoDevelop = result;
    OnItemChanged(*grid);
}

void ItemRegion::ChangeEquipExp(int32_t roleId, int64_t n64EquipId, int32_t exp) {
    const auto grid = FindWornEquip(roleId, n64EquipId);
    // Passes the current n16UpgradeSuccessPro back in, so only the experience changes and both
    // functions share one way of updating.
    if (grid) ChangeEquipExpAndProb(roleId, n64EquipId, exp, grid->equipSpec()->n16UpgradeSuccessPro);
}

void ItemRegion::ChangeEquipExpAndProb(int32_t roleId, int64_t n64EquipId, int32_t exp, int16_t prob) {
    const auto grid = FindWornEquip(roleId, n64EquipId);
    if (!grid) return;
    Logger::Debug(kEquipChangeLine, roleId, n64EquipId, exp);
    grid->equipSpec()->nCurLevelExp = exp;
    grid->equipSpec()->n16UpgradeSuccessPro = prob;
    OnItemChanged(*grid);
}

// Comparing and choosing

int32_t ItemRegion::GetEquipPromotionPosType(const GameItemGrid& grid, int32_t dwId) const {
    // Pet equipment is measured against the fighting pet, whatever role `dwId` names.
    if (IsPetEquip(grid)) return grid.GetEquipPromotionPosType(GetCurPetEquips());
    const ItemContainer* worn = GetItemsContainer(Constants::EICT_Equip, dwId);
    return worn ? grid.GetEquipPromotionPosType(*worn) : Constants::EEP_None;
}

std::shared_ptr<GameItemGrid> ItemRegion::GetCompareEquip(const GameItemGrid& grid, int32_t dwId) const {
    if (!grid.tmpl()) return nullptr;
    // Finds the lowest-rated worn piece for the same position. Of rings rated 50 and 80 it returns
    // the 50. On equal ratings the earlier slot stays, because only a result below 0 replaces it.
    const auto findRival = [&](const ItemContainer& worn) {
        std::shared_ptr<GameItemGrid> rival;
        for (const auto& slot : worn) {
            if (!slot->tmpl() || slot->tmpl()->equip_position != grid.tmpl()->equip_position) continue;
            if (!rival || GameItemGrid::CompareEquipRating(*slot, *rival) < 0) rival = slot;
        }
        return rival;
    };
    // These slots are temporary, but the returned pointer keeps the chosen one alive.
    if (IsPetEquip(grid)) return findRival(GetCurPetEquips());
    const ItemContainer* worn = GetItemsContainer(Constants::EICT_Equip, dwId);
    return worn ? findRival(*worn) : nullptr;
}

ItemContainer ItemRegion::GetCurPetEquips() const {
    ItemContainer slots;
    const auto pet = Cache<PetRegion>().PlayerdPet();
    if (pet && !pet->sEquip.empty()) FillPetEquipSlots(slots, pet.get());
    return slots;
}

int32_t ItemRegion::GetEquipPos(int32_t equiItemPosType, int32_t dwId) {
    const auto isTaken = [&](int32_t pos) {
        const auto grid = GetItemGrid(Constants::EICT_Equip, pos, dwId);
        // A slot that does not exist counts as free.
        return grid && !grid->IsEmpty();
    };
    const auto choose = [&](int32_t first, int32_t second, int32_t& last) {
        // Takes `first` if it is free, or if both are taken and the last answer was not `first`.
        // With both taken and `last` at -1, successive calls give first, second, first. With only
        // `first` taken, the answer is `second` each time.
        last = !isTaken(first) || (isTaken(second) && last != first) ? first : second;
        return last;
    };
    // Only the first position of a pair stands for both. Other positions come back unchanged.
    switch (equiItemPosType) {
        case Constants::EEP_Wrist1: return choose(Constants::EEP_Wrist1, Constants::EEP_Wrist2, preGetEquipWristPos);
        case Constants::EEP_Finger1:
            return choose(Constants::EEP_Finger1, Constants::EEP_Finger2, preGetEquipFingerPos);
        default: return equiItemPosType;
    }
}

// Repair

bool ItemRegion::IsEquipNoUseTimes(const GameItemGrid& grid) {
    return grid.equipSpec() && grid.tmpl() && grid.curDurability() <= 0;
}

int64_t ItemRegion::CalculateEquipRepairNeedMoney(int32_t repairType, int32_t equipPos, int32_t dwId) const {
    const auto grid = GetItemGrid(Constants::EICT_Equip, equipPos, dwId);
    if (!grid || !grid->tmpl()) return 0;
    const std::vector<int32_t>& prices = grid->tmpl()->durabilityCostMoney;
    // The price is 64 bits wide so that the product with the wear is too. A repair type outside
    // the list has the price 0.
    const int64_t price = repairType >= 0 && repairType < std::ssize(prices) ? prices[repairType] : 0;
    int64_t cost = price * grid->Wear();
    // The right hand pays an extra amount that does not grow with the wear, so the test for wear
    // keeps an undamaged piece free. With price 3, wear 10, luck -2, level 5 and rates of 100 for
    // luck and 20 for level, the cost is 30 + 200 + 100 = 330.
    if (const auto& spec = grid->equipSpec(); spec && equipPos == Constants::EEP_RightHand && grid->Wear() >= 1) {
        const GAMECFG& settings = GAMECFG::Instance();
        // The byte is read as signed: 254 becomes -2 and counts as 2, so negative luck costs as
        // much as positive luck.
        cost += int64_t{settings.durabilityLuckyCostMoney} * std::abs(static_cast<int8_t>(spec->byLuck));
        cost += int64_t{settings.durabilityLevelCostMoney} * spec->nLevel;
    }
    return cost;
}

int64_t ItemRegion::CalculateRepairNeedMoney(int32_t repairType, int32_t repairPos, int32_t dwId) const {
    if (repairPos >= 0) return CalculateEquipRepairNeedMoney(repairType, repairPos, dwId);
    // This is 0 when there is no equipment container, and then the sum is 0 too.
    const int32_t slotCount = GetMaxItemsContainerSpace(Constants::EICT_Equip, dwId);
    int64_t cost = 0;
    for (int32_t pos = 0; pos < slotCount; ++pos) cost += CalculateEquipRepairNeedMoney(repairType, pos, dwId);
    return cost;
}

void ItemRegion::UpdateAllEquipRepairRedPoint() const {
    const ItemContainer* worn = GetItemsContainer(Constants::EICT_Equip);
    // Also reports false, which takes the marks away when no piece is used up or the container is
    // gone.
    ReportRepair(worn && std::ranges::any_of(*worn, [](const auto& grid) { return IsEquipNoUseTimes(*grid); }));
}

void ItemRegion::UpdateEquipRepairRedPoint(const GameItemGrid& grid) const {
    if (grid.IsEmpty()) return;
    // One used-up piece is enough to set the marks. A usable piece says nothing about the others,
    // so clearing them needs the full check.
    if (IsEquipNoUseTimes(grid))
        ReportRepair(true);
    else
        UpdateAllEquipRepairRedPoint();
}

// Reminders and recycling

bool ItemRegion::IsNeedRemindUseItem(const GameItemGrid& grid) const {
    const config::ItemTmpl* tmpl = grid.tmpl();
    if (!tmpl || Cache<RoleRegion>().playerRoleLevel() < tmpl->level) return false;
    // Here -1 means no limit. For the vocation below, 0 and negative values do.
    if (tmpl->sex_limit != -1 && tmpl->sex_limit != Cache<RoleRegion>().playerRoleSex()) return false;
    if (tmpl->vocation_limit > 0 && tmpl->vocation_limit != Cache<RoleRegion>().playerRoleProf()) return false;

    // Equipment is decided here and never reaches the tests below. Pet equipment gets no reminder.
    if (grid.equipSpec()) return !IsPetEquip(grid) && GetEquipPromotionPosType(grid) != Constants::EEP_None;
    if (tmpl->special_function == Constants::ITEM_FUNC_LearnSkill) {
        // A negative index means that the role does not have the skill yet.
        return Cache<SkillRegion>().GetRoleSkillIndex(tmpl->special_function_value_1) < 0;
    }
    return tmpl->quickUseType > 0;
}

int32_t ItemRegion::RecycleItems(const std::vector<int32_t>* enabledRecycleTypes, int32_t dwId) {
    const ItemContainer* bag = GetItemsContainer(Constants::EICT_Bag, dwId);
    if (!bag) return 0;
    const PlayerSetting& settings = PlayerSetting::Instance();
    // Only null selects the settings. An empty list matches nothing, so no request is sent and the
    // result is 0.
    if (!enabledRecycleTypes) enabledRecycleTypes = &settings.enabledRecycleTypes;

    equip::NET_SIC_Decompose_begin request{.nConType = Constants::EICT_Bag};
    for (const auto& grid : *bag) {
        // The setting for excellent equipment applies even if the caller passes its own types.
        if (!grid->tmpl() || (grid->IsExcellentEquip() && !settings.enabledExcellentEquipRecycle)) continue;
        if (std::ranges::count(*enabledRecycleTypes, grid->tmpl()->recovery) > 0)
            request.decomposeid.push_back(grid->item()->n64_serial);
    }
    if (request.decomposeid.empty()) return 0;
    // The bag is not changed here. The result counts the items requested, not those already broken
    // down.
    NetManager::Send(request);
    Raise(RecyclingRequested{});
    return static_cast<int32_t>(request.decomposeid.size());
}

}  // namespace tyrsk
