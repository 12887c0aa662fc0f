/*
 * Keeps the list of the family's pets up to date from server messages and passes changes on to the
 * listeners and to hot-fix code. Pets enter through InitPetList or the add message, which both
 * filter with BelongsInList and store with ListPet. Later messages find the pet by id and change
 * its record in place. Data is stored before the notification goes out, so that a listener can
 * read the new values. A playerPetList without a value means that pets were neither requested nor
 * received, while an empty one stops a second request.
 */
#include "gameCore/data/regions/PetRegion.h"

#include <algorithm>
#include <ranges>

#include "Zevrin.CoreModule/Logger.h"
#include "gameBase/HotFix.h"
#include "gameConfigs/Constants.h"
#include "gameCore/data/GameEvents.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/data/RoleRecord.h"
#include "gameCore/data/regions/FetusRegion.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/data/regions/SkillRegion.h"
#include "gameProtocal/tyrsk/AttributePoints.h"
#include "gameProtocal/tyrsk/hero/Hero.h"
#include "gameProtocal/tyrsk/pet/Pet.h"

namespace tyrsk {

using pet::tagPetInfo;

namespace {

// A nonzero nBirthTime marks an unborn child, which UpdatePetInfo gives to FetusRegion instead.
// The other two tests keep out disciples and members of other families.
bool BelongsInList(const BaseRoleSync& role) {
    return role.nBirthTime == 0 && IsBeast(role) && Cache<RoleRegion>().IsOwnFamily(role);
}

// The first four creation types also remove the fetus entry for this id, before the event. Types
// that are not named here raise no event.
void Welcome(const tagPetInfo& info) {
    const int32_t id = info.baseRole.dwId;
    switch (info.byCreateType) {
        case tagPetInfo::EHCT_Capture:
        case tagPetInfo::EHCT_Item:
        case tagPetInfo::EHCT_Birth:
        case tagPetInfo::EHCT_StallBuy: Cache<FetusRegion>().RemoveFetus(id); break;
        case tagPetInfo::EHCT_Explore: break;
        default: return;
    }
    Raise(FamilyMemberWelcomed{id});
}

}  // namespace

std::shared_ptr<tagPetInfo> PetRegion::PlayerdPet() const {
    if (!playerPetList) return nullptr;
    for (const auto& pet : *playerPetList) {
        if (pet->baseRole.eFightState == Constants::EHS_Fight) return pet;
    }
    return nullptr;
}

int32_t PetRegion::GetPetIndex(int32_t petId) const {
    if (!playerPetList) return -1;
    for (int32_t i = 0; i < std::ssize(*playerPetList); ++i) {
        if ((*playerPetList)[i]->baseRole.dwId == petId) return i;
    }
    return -1;
}

std::shared_ptr<tagPetInfo> PetRegion::GetPet(int32_t petId) const {
    const int32_t index = GetPetIndex(petId);
    return index >= 0 ? (*playerPetList)[index] : nullptr;
}

bool PetRegion::ExistPet(std::span<const int32_t> petTmplId) const {
    const auto isWanted = [&](const auto& pet) { return std::ranges::count(petTmplId, pet->baseRole.dwTypeId) > 0; };
    return playerPetList && std::ranges::any_of(*playerPetList, isWanted);
}

void PetRegion::TryRequestPetList() {
    if (playerPetList) return;
    // The empty list marks the request as made, so later calls send nothing until ClearPetData
    // resets it.
    playerPetList.emplace();
    RequestInitState(Constants::ERIT_Pet_Sns_info);
}

void PetRegion::InitPetList(const std::vector<tagPetInfo>& records) {
    if (!playerPetList) playerPetList.emplace();
    for (const tagPetInfo& info : records) {
        // Merges into the list: pets that are missing from the records stay. If an id occurs
        // twice, the second record is reported as an update.
        if (BelongsInList(info.baseRole)) OnPetListed(info.baseRole.dwId, ListPet(info));
    }
}

bool PetRegion::ListPet(const tagPetInfo& info) {
    // Overwrites the existing object instead of replacing the pointer, so that RoleRegion and
    // other holders of it see the new values.
    if (const auto listed = GetPet(info.baseRole.dwId)) {
        *listed = info;
        return false;
    }
    const auto& pet = playerPetList->emplace_back(std::make_shared<tagPetInfo>(info));
    // The pointer refers to baseRole but owns the whole pet record, so the record stays alive
    // while RoleRegion holds it, even after UnlistPet.
    Cache<RoleRegion>().ShareRoleData({pet, &pet->baseRole});
    return true;
}

void PetRegion::UnlistPet(int32_t petId) {
    const int32_t index = GetPetIndex(petId);
    if (index < 0) return;
    playerPetList->erase(playerPetList->begin() + index);
    NotifyWithHotFix(&PetListener::OnPetRemoved, "OnPetRemoved", petId);
}

void PetRegion::ClearPetData() {
    playerPetList.reset();
}

bool PetRegion::UpdatePetInfo(const pet::NET_SIS_add_pet& data) {
    const tagPetInfo& info = data.sInfo;
    if (info.baseRole.nBirthTime != 0) {
        Cache<FetusRegion>().AddFetus(info.baseRole);
        return true;
    }
    // Do not create a missing list here, because TryRequestPetList would then send no request. Its reply will contain
    // this pet.
    const bool listed = playerPetList && BelongsInList(info.baseRole);
    // For a new pet, ListPet must come first, so that RoleRegion has the shared baseRole before
    // UpdateRoleBaseData runs.
    const bool isNew = listed && ListPet(info);
    Cache<RoleRegion>().UpdateRoleBaseData(info);
    Cache<ItemRegion>().UpdateRoleEquip(info.sEquip, info.baseRole.dwId);
    for (const tagSkillMsgInfo& skill : info.sSkill) Cache<SkillRegion>().UpdateRoleSkill(skill);
    // Comes after the role, equipment and skill updates, so that listeners find the complete pet.
    if (listed) OnPetListed(info.baseRole.dwId, isNew);
    // Also runs for members that are not listed, such as disciples.
    Welcome(info);
    return true;
}

bool PetRegion::UpdatePetInfo(const pet::NET_SIS_delete_pet& data) {
    if (!playerPetList) return false;
    if (!GetPet(data.dwPetID)) {
        Logger::Error("remove pet failed id[{0}]!", data.dwPetID);
        return false;
    }
    Cache<RoleRegion>().RemoveRoleData(data.dwPetID);
    return true;
}

void PetRegion::UpdatePetInfo(const NET_S2C_sync_role_att_point& data) {
    const auto pet = GetPet(data.dwHeroId);
    if (!pet) return;
    pet->nAttPointAdd = data.nAttPointAdd;
    petListeners.Notify(&PetListener::OnPetAttPointChanged, data.dwHeroId);
}

void PetRegion::UpdatePetInfo(const NET_S2C_set_auto_add_att_point& data) {
    const auto pet = GetPet(data.dwHeroId);
    if (!pet) return;
    pet->nAutoAttPointAdd = data.nAttPointAdd;
    petListeners.Notify(&PetListener::OnPetAutoPointChanged, data.dwHeroId);
}

void PetRegion::UpdatePetInfo(const hero::NET_S2C_hero_att_change& data) {
    const auto pet = GetPet(data.dwHeroId);
    if (!pet) return;
    if (data.byType < pet->nHeroAtt.size())
        pet->nHeroAtt[data.byType] = data.nValue;
    else
        Logger::Warn("Pet {0} has no attribute {1}", data.dwHeroId, data.byType);
    OnPetAttChanged(data.dwHeroId);
}

void PetRegion::UpdatePetInfo(const hero::NET_S2C_hero_change_name& data) {
    Cache<RoleRegion>().ChangeName(data);
}

void PetRegion::OnPetDead(int32_t petId, int32_t reviveTime) {
    reviveTimes[petId] = reviveTime;
    OnPetDataUpdated(petId);
}

void PetRegion::OnPetStatusChanged(const pet::NET_SIS_pet_start_fighting& data) {
    // Goes through the role record, so that the state is also stored for roles that are not listed
    // pets. PlayerdPet sees the change through the shared baseRole.
    const auto role = Cache<RoleRegion>().GetRoleData(data.dwPetId);
    if (!role) return;
    role->eFightState = data.eState;
    Cache<RoleRegion>().OnRoleDataUpdate(data.dwPetId);
    if (GetPet(data.dwPetId)) NotifyWithHotFix(&PetListener::OnPetStateChanged, "OnPetStateChanged", data.dwPetId);
}

void PetRegion::TryAddPetEquip(int32_t petId, const tagItem& item, const tagEquipSpec& es) {
    const auto pet = GetPet(petId);
    if (!pet) return;
    tagEquip piece{item, es};
    piece.sItem.dwHeroId = petId;

    std::vector<tagEquip>& worn = pet->sEquip;
    // Searches from the back. With the serial numbers 5, 0, 0, a new item 7 goes to index 2, and
    // the next new item to index 1.
    const auto place = std::ranges::find_if(worn.rbegin(), worn.rend(), [&](const tagEquip& entry) {
        return entry.sItem.n64_serial == 0 || entry.sItem.n64_serial == item.n64_serial;
    });
    if (place != worn.rend()) {
        *place = piece;
    } else {
        worn.push_back(piece);
        worn.resize(std::max<size_t>(worn.size(), Constants::kPetEquipSlotCount));
    }
    petListeners.Notify(&PetListener::OnPetEquipChanged, petId);
}

std::shared_ptr<tagEquip> PetRegion::RemovePetEquip(int32_t petId, int64_t itemId) {
    const auto pet = GetPet(petId);
    // The serial number 0 would match an empty entry.
    if (!pet || itemId == 0) return nullptr;
    for (tagEquip& entry : pet->sEquip | std::views::reverse) {
        if (entry.sItem.n64_serial != itemId) continue;
        const auto removed = std::make_shared<tagEquip>(entry);
        removed->sItem.dwHeroId = 0;
        // Empties the entry instead of erasing it, so that the other entries keep their index and
        // TryAddPetEquip can fill this one again.
        entry = {};
        petListeners.Notify(&PetListener::OnPetEquipChanged, petId);
        return removed;
    }
    return nullptr;
}

void PetRegion::SyncPetEquips(int32_t position) {
    // value_or returns a copy, so listeners may change playerPetList during the loop. Without a
    // list, the loop has nothing to visit.
    for (const auto& pet : playerPetList.value_or(PetList())) {
        const int32_t id = pet->baseRole.dwId;
        const auto slot = Cache<ItemRegion>().GetItemGrid(Constants::EICT_Equip, position, id);
        if (!slot) continue;
        // Iterates over a copy, because RemovePetEquip clears entries of the original. If the slot
        // is empty, the old piece is removed and nothing replaces it.
        for (const tagEquip& piece : std::vector(pet->sEquip)) {
            if (piece.sItem.n16Index == position) RemovePetEquip(id, piece.sItem.n64_serial);
        }
        if (slot->equipSpec()) TryAddPetEquip(id, *slot->item(), *slot->equipSpec());
    }
}

void PetRegion::OnPetListed(int32_t petId, bool isNew) {
    if (isNew)
        NotifyWithHotFix(&PetListener::OnPetAdded, "OnPetAdded", petId);
    else
        OnPetDataUpdated(petId);
}

void PetRegion::OnPetDataUpdated(int32_t petId) {
    // The hot-fix method is named OnPetUpdated, unlike the listener method.
    NotifyWithHotFix(&PetListener::OnPetDataUpdated, "OnPetUpdated", petId);
}

void PetRegion::OnPetNameChanged(int32_t petId) {
    NotifyWithHotFix(&PetListener::OnPetNameChanged, "OnPetNameChanged", petId);
}

void PetRegion::OnPetAttChanged(int32_t petId) {
    if (GetPet(petId)) petListeners.Notify(&PetListener::OnPetAttChanged, petId);
}

// Only the notices sent through here reach hot-fix code. Attribute, point and equipment changes go
// to petListeners directly.
void PetRegion::NotifyWithHotFix(void (PetListener::*notice)(int32_t), const char* hotFixMethod, int32_t petId) {
    petListeners.Notify(notice, petId);
    HotFix::Call(hotFixMethod, petId);
}

}  // namespace tyrsk
