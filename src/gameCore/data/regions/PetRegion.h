#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <unordered_map>
#include <vector>

#include "Zevrin.CoreModule/ListenerList.h"
#include "gameBase/Prelude.h"
#include "gameCore/data/Cache.h"

namespace tyrsk {

struct NET_S2C_set_auto_add_att_point;
struct NET_S2C_sync_role_att_point;
struct tagEquip;
struct tagEquipSpec;
struct tagItem;

namespace hero {
struct NET_S2C_hero_all_skill;
struct NET_S2C_hero_att_change;
struct NET_S2C_hero_change_name;
}  // namespace hero

namespace pet {
struct NET_SIS_add_pet;
struct NET_SIS_delete_pet;
struct NET_SIS_pet_start_fighting;
struct tagPetInfo;
}  // namespace pet

/// The pets of the player's family. Disciples and unborn children arrive in the same kind of record, but are not
/// listed. A pet's id is the id of its baseRole. RoleRegion holds the same baseRole object.
class PetRegion {
public:
    using PetList = std::vector<std::shared_ptr<pet::tagPetInfo>>;

    class PetListener {
    public:
        virtual void OnPetDataUpdated(int32_t /*petId*/) {}
        virtual void OnPetAdded(int32_t /*petId*/) {}
        virtual void OnPetRemoved(int32_t /*petId*/) {}
        virtual void OnPetStateChanged(int32_t /*petId*/) {}
        virtual void OnPetNameChanged(int32_t /*petId*/) {}
        virtual void OnPetAttChanged(int32_t /*petId*/) {}
        virtual void OnPetAttPointChanged(int32_t /*petId*/) {}
        virtual void OnPetAutoPointChanged(int32_t /*petId*/) {}
        virtual void OnPetSkillUpdated(int32_t /*petId*/) {}
        virtual void OnPetEquipChanged(int32_t /*petId*/) {}

    protected:
        ~PetListener() = default;
    };

    void AddPetListener(PetListener* listener) { petListeners.Add(listener); }
    void RemovePetListener(PetListener* listener) { petListeners.Remove(listener); }

    /// Null until the client has requested or received pets.
    const PetList* PlayerPetList() const { return playerPetList ? &*playerPetList : nullptr; }
    /// The fighting pet, or null.
    std::shared_ptr<pet::tagPetInfo> PlayerdPet() const;
    /// -1 when not found.
    int32_t GetPetIndex(int32_t petId) const;
    std::shared_ptr<pet::tagPetInfo> GetPet(int32_t petId) const;
    bool ExistPet(std::span<const int32_t> petTmplId) const;
    /// By pet id: the packed server date on which the pet revives after its latest death.
    const std::unordered_map<int32_t, int32_t>& petReviveTime() const { return reviveTimes; }

    /// Requests the pets, unless PlayerPetList() already exists.
    void TryRequestPetList();
    /// Adds the pets among the records to the list, or updates them.
    void InitPetList(const std::vector<pet::tagPetInfo>& records);
    /// Removes the pet only from the list. RemoveRoleData also removes its role record.
    void UnlistPet(int32_t petId);
    void ClearPetData();

    /// Stores a pet, a disciple or an unborn child that has joined the family.
    bool UpdatePetInfo(const pet::NET_SIS_add_pet& data);
    bool UpdatePetInfo(const pet::NET_SIS_delete_pet& data);
    void UpdatePetInfo(const NET_S2C_sync_role_att_point& data);
    void UpdatePetInfo(const NET_S2C_set_auto_add_att_point& data);
    void UpdatePetInfo(const hero::NET_S2C_hero_att_change& data);
    void UpdatePetInfo(const hero::NET_S2C_hero_change_name& data);
    /// Does nothing: SkillRegion stores a pet's skills, which arrive one by one.
    void UpdatePetInfo(const hero::NET_S2C_hero_all_skill&) {}
    /// `reviveTime` is a packed server date.
    void OnPetDead(int32_t petId, int32_t reviveTime);
    void OnPetStatusChanged(const pet::NET_SIS_pet_start_fighting& data);

    /// Puts the item into the last entry of the pet's sEquip that is empty or already has this item. If there is none,
    /// adds an entry. An entry with the serial number 0 is empty.
    void TryAddPetEquip(int32_t petId, const tagItem& item, const tagEquipSpec& es);
    std::shared_ptr<tagEquip> RemovePetEquip(int32_t petId, int64_t itemId);
    /// Copies the equipment slot at `position` into each pet's sEquip.
    void SyncPetEquips(int32_t position);

    // Notifications, which RoleRegion also sends

    void OnPetDataUpdated(int32_t petId);
    void OnPetNameChanged(int32_t petId);
    /// Does nothing when the list does not have the pet.
    void OnPetAttChanged(int32_t petId);

private:
    /// Adds or updates the pet. Returns true for a new one. Does not notify the listeners.
    bool ListPet(const pet::tagPetInfo& info);
    void OnPetListed(int32_t petId, bool isNew);
    void NotifyWithHotFix(void (PetListener::*notice)(int32_t), const char* hotFixMethod, int32_t petId);

    ListenerList<PetListener> petListeners;
    std::optional<PetList> playerPetList;
    std::unordered_map<int32_t, int32_t> reviveTimes;
};

}  // namespace tyrsk
