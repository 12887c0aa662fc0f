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

/// The family's beasts. Disciples and unborn children arrive in the same record but are not listed. A pet goes by the
/// id of its baseRole, which is the very record that the role region holds for it.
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

    /// Null until the list has been asked for.
    const PetList* PlayerPetList() const { return playerPetList ? &*playerPetList : nullptr; }
    /// The fighting pet, or null.
    std::shared_ptr<pet::tagPetInfo> PlayerdPet() const;
    /// -1 when absent.
    int32_t GetPetIndex(int32_t petId) const;
    std::shared_ptr<pet::tagPetInfo> GetPet(int32_t petId) const;
    bool ExistPet(std::span<const int32_t> petTmplId) const;
    /// When each dead pet comes back, by pet id: a packed server date.
    const std::unordered_map<int32_t, int32_t>& petReviveTime() const { return reviveTimes; }

    /// Asks once, until the list is cleared.
    void TryRequestPetList();
    /// Lists the pets among the records, or brings them up to date.
    void InitPetList(const std::vector<pet::tagPetInfo>& records);
    /// Takes the pet off the list only; RemoveRoleData does the rest.
    void UnlistPet(int32_t petId);
    void ClearPetData();

    /// A pet, a disciple or an unborn child has joined the family.
    bool UpdatePetInfo(const pet::NET_SIS_add_pet& data);
    bool UpdatePetInfo(const pet::NET_SIS_delete_pet& data);
    void UpdatePetInfo(const NET_S2C_sync_role_att_point& data);
    void UpdatePetInfo(const NET_S2C_set_auto_add_att_point& data);
    void UpdatePetInfo(const hero::NET_S2C_hero_att_change& data);
    void UpdatePetInfo(const hero::NET_S2C_hero_change_name& data);
    /// A pet's skills are kept by the skill region, which learns of them one by one.
    void UpdatePetInfo(const hero::NET_S2C_hero_all_skill&) {}
    /// `reviveTime` is a packed server date.
    void OnPetDead(int32_t petId, int32_t reviveTime);
    void OnPetStatusChanged(const pet::NET_SIS_pet_start_fighting& data);

    /// In a pet's sEquip, an entry with the serial 0 is empty.
    void TryAddPetEquip(int32_t petId, const tagItem& item, const tagEquipSpec& es);
    std::shared_ptr<tagEquip> RemovePetEquip(int32_t petId, int64_t itemId);
    /// Brings each pet's sEquip into step with that slot of its equipment container.
    void SyncPetEquips(int32_t position);

    // Notices, which the role region raises too

    void OnPetDataUpdated(int32_t petId);
    void OnPetNameChanged(int32_t petId);
    /// Nothing for a role that is no listed pet.
    void OnPetAttChanged(int32_t petId);

private:
    /// True when the pet is new to the list. Nobody is told.
    bool ListPet(const pet::tagPetInfo& info);
    void OnPetListed(int32_t petId, bool isNew);
    void NotifyWithHotFix(void (PetListener::*notice)(int32_t), const char* hotFixMethod, int32_t petId);

    ListenerList<PetListener> petListeners;
    std::optional<PetList> playerPetList;
    std::unordered_map<int32_t, int32_t> reviveTimes;
};

}  // namespace tyrsk
