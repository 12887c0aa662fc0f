#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "Zevrin.CoreModule/ListenerList.h"
#include "Zevrin.CoreModule/OrderedMap.h"
#include "gameBase/Prelude.h"
#include "gameCore/data/Cache.h"

namespace tyrsk {

struct BaseRoleSync;
struct NET_SIS_Team_Equip_Info;
struct NET_SIS_avatar_equip;
struct NET_SIS_avatar_equip_change;
struct NET_SIS_bag_weight;
struct NET_SIS_change_pk_state;
struct NET_SIS_change_pk_value;
struct NET_SIS_change_role_exp;
struct NET_SIS_change_role_level;
struct NET_SIS_get_role_init_state_att;
struct NET_SIS_get_world_level;
struct NET_SIS_mutiple_role_att_change;
struct NET_SIS_set_role_state;
struct NET_SIS_set_state;
struct NET_SIS_single_role_att_change;
struct tagEquipDisplay;

namespace dulm {
struct S2C_ChangeRoot;
struct S2C_RoleDeadRecord;
struct S2C_UpdateProfessionData;
struct TalentSync;
}  // namespace dulm

namespace hero {
struct NET_S2C_hero_change_name;
}

namespace marry {
struct NET_SIS_remote_role_divorce;
}  // namespace marry

namespace pet {
struct NET_SIS_init_all_pet_info;
struct tagPetInfo;
}  // namespace pet

namespace social {
struct NET_S2C_RoleBrotherInfo;
}

enum class ActorAttrType : int32_t;

/// The roles of the player's family ("own roles", which include the player's role), and the roles of other families.
///
/// New data overwrites the record of an own role, so a pointer to the record stays up to date until ShareRoleData
/// replaces the record. The controlled role is the player's role, or the disciple that the player controls at the
/// moment.
class RoleRegion {
public:
    using RoleMap = OrderedMap<int32_t, std::shared_ptr<BaseRoleSync>>;

    class RoleDataListener {
    public:
        virtual void OnRoleAttChanged(int32_t /*dwId*/, int32_t /*attType*/, int32_t /*attValue*/) {}
        virtual void OnRoleExpChanged(int32_t /*dwId*/) {}
        virtual void OnRoleLevelChanged(int32_t /*dwId*/) {}
        virtual void OnRoleDoublePointChanged(int32_t /*dwId*/) {}
        virtual void OnRoleStateChanged(int32_t /*dwId*/) {}
        virtual void OnRoleSpecialStateChanged(int32_t /*dwId*/) {}
        virtual void OnRoleAvatarChanged(int32_t /*dwId*/) {}
        virtual void OnRoleWeightChanged(int32_t /*dwId*/) {}
        virtual void OnRoleDataInited(int32_t /*dwId*/) {}
        virtual void OnRoleDataUpdate(int32_t /*dwId*/) {}
        virtual void OnRoleDataRemove(int32_t /*dwId*/) {}

    protected:
        ~RoleDataListener() = default;
    };

    void AddRoleDataListener(RoleDataListener* listener) { roleDataListeners.Add(listener); }
    void RemoveRoleDataListener(RoleDataListener* listener) { roleDataListeners.Remove(listener); }

    // Records

    /// The next four functions return null until the initial state has arrived.
    std::shared_ptr<NET_SIS_get_role_init_state_att> PlayerRoleAttData() const { return playerRoleAttData; }
    std::shared_ptr<BaseRoleSync> PlayerBaseRoleData() const { return playerBaseRoleData; }
    std::shared_ptr<BaseRoleSync> controllorBaseRoleData() const { return controlledRole; }
    /// Also null after the controlled role has left the family.
    std::shared_ptr<BaseRoleSync> ControllorRoleData() const;
    int32_t ControllorId() const;
    void SetControllRoleData(int32_t dwId) { controlledRole = GetRoleData(dwId); }

    /// The own roles, the player's included, in order of arrival.
    const RoleMap& RoleDatas() const { return roleDatas; }
    std::shared_ptr<BaseRoleSync> GetRoleData(int32_t dwId = 0) const;
    std::shared_ptr<BaseRoleSync> GetOtherRoleData(int32_t dwId) const;
    std::vector<std::shared_ptr<BaseRoleSync>> GetRoleDatasWithoutDead() const;
    int32_t GetDeadRoleNum() const;
    int32_t GetAttValue(int32_t attIdx, int32_t dwId = 0) const;
    int32_t GetAttValue(ActorAttrType type, int32_t dwId = 0) const;
    /// Returns the player's role id for 0, and any other id unchanged.
    int32_t ResolveRoleId(int32_t dwId) const { return dwId != 0 ? dwId : playerRoleId(); }
    /// True for every role until the player's role has arrived.
    bool IsOwnFamily(const BaseRoleSync& role) const;

    // The player's values; 0 until the initial state has arrived.

    const std::string& playerRoleName() const { return roleName; }
    void SetPlayerRoleName(std::string name) { roleName = std::move(name); }
    int32_t playerRoleId() const;
    int32_t playerRoleLevel() const;
    uint8_t playerRoleSex() const;
    int32_t playerScore() const;
    int32_t SpouseId() const;
    int32_t playerRoleProf() const;
    std::string playerProfName() const;
    uint8_t playerRoleRebirthLevel() const;
    /// 0 without a guild. playerTeamId is 0 without a team.
    int32_t playerGuildId() const;
    uint8_t playerGuildPos() const;
    bool hadGuild() const { return playerGuildId() != 0; }
    int32_t playerTeamId() const;
    int64_t bindPhone() const;
    /// The remaining play time in seconds.
    int32_t leftTimeScecond() const;
    int32_t playerMaxPAtk() const;
    int32_t playerMaxMAtk() const;
    int32_t playerMaxDAtk() const;
    int32_t maxRoleWeight() const;
    int32_t maxBagWeight() const;
    int32_t currentRoleWeight() const { return equipWeight; }
    int32_t currentBagWeight() const { return bagWeight; }

    /// Null unless the life of the player's role has ended. Then only a rebirth helps, which DeathView offers.
    std::shared_ptr<dulm::S2C_RoleDeadRecord> sDeadRecord;

    // Complete records

    /// Requests the settings and the attributes, unless the player's role has arrived.
    void TryRequestPlayerRoleAttData();
    void InitRoleAttData(const NET_SIS_get_role_init_state_att& data);
    /// Adds the pets to the pet list and to the own roles. Also prepares the skills and the equipment slots of every
    /// record.
    void InitRoleAttData(const pet::NET_SIS_init_all_pet_info& data);
    /// Notifies the listeners only about own roles.
    void UpdateRoleBaseData(const BaseRoleSync& data);
    void UpdateRoleBaseData(const pet::tagPetInfo& info);
    /// Unlike UpdateRoleBaseData, this may move the player's role to another family.
    void UpdateRoleBaseDataSync(const BaseRoleSync& data);
    /// Removes the record with this id: a role, a pet or an unborn child. Also removes it from PetRegion and
    /// FetusRegion.
    void RemoveRoleData(int32_t dwId);
    /// Replaces the record of an own role by `record`, which is a part of a larger record. Does nothing when there is
    /// no such own role, or when it is the player's.
    void ShareRoleData(const std::shared_ptr<BaseRoleSync>& record);
    void ClearRoleData();

    // Changes of single fields, for any role of the player's family

    void UpdateAttData(int32_t attType, int32_t attValue, int32_t dwId = 0);
    void UpdateRoleAttData(const NET_SIS_single_role_att_change& data);
    void UpdateRoleAttData(const NET_SIS_mutiple_role_att_change& data);
    void UpdateRoleExpData(const NET_SIS_change_role_exp& data);
    void UpdateRoleLevelData(const NET_SIS_change_role_level& data);
    void UpdateRoleState(const NET_SIS_set_state& data);
    void UpdateRoleSpecialState(int32_t roleID, int32_t state);
    /// `nType` is one of ERA_Merit to ERA_BirthChild. Here the role id 0 does not mean the player's role.
    void UpdateRoleBaseData(int32_t dwRoleId, int32_t nType, int32_t nValue);
    void AddChild(int32_t dwId, int32_t dwChildId);
    void UpdateSpouse(int32_t dwId, int32_t spouseID);
    void ChangeName(const hero::NET_S2C_hero_change_name& data);
    void RemoveTalent(int32_t nRoleId, int32_t nTalentId);
    void AddTalent(int32_t nRoleId, const dulm::TalentSync& talent);
    void ChangeRoot(int32_t nRoleId, const dulm::S2C_ChangeRoot& data);
    void ChangeProfession(int32_t nRoleId, const dulm::S2C_UpdateProfessionData& recv);

    // Fields of the player's role. If a message contains a role id, the caller must first check that it is the
    // player's. The functions for divorces and ratings check this themselves.

    void UpdatePlayerRoleAttData(const NET_SIS_set_role_state& data);
    void UpdatePlayerRoleAttData(const NET_SIS_set_state& data);
    void UpdatePlayerRoleAttData(const NET_SIS_change_pk_state& data);
    void UpdatePlayerRoleAttData(const NET_SIS_change_pk_value& data);
    void UpdatePlayerRoleAttData(const NET_SIS_avatar_equip_change& data);
    void UpdatePlayerRoleAttData(const NET_SIS_avatar_equip& data);
    void UpdatePlayerRoleAttData(const NET_SIS_get_world_level& data);
    void UpdatePlayerRoleAttData(const marry::NET_SIS_remote_role_divorce& data);
    void UpdatePlayerRoleAttData(const social::NET_S2C_RoleBrotherInfo& data);
    void UpdatePlayerRoleAttData(const NET_SIS_Team_Equip_Info& data);
    /// Changes one piece of the player's visible equipment. False when there is no slot for it.
    bool UpdatePlayerRoleAttData(const tagEquipDisplay& display);
    void SetPlayerGuild(int32_t guildId, uint8_t position);
    void UpdateBindPhone(int64_t phoneNum);
    void SetRebirthLevel(uint8_t byRebirthLv);
    void UpdateCurrentWeight(const NET_SIS_bag_weight& data);
    /// Does not notify the listeners.
    void SetCurrentWeights(int32_t roleWeight, int32_t bagWeight);
    void RefreshRoleAddPointRedpoint() const;

    // Notifications, which other regions also send

    void OnRoleStateChanged(int32_t dwId);
    void OnRoleDataUpdate(int32_t dwId);

private:
    /// Stores the record among the own roles, or among those of other families. Notifies the listeners about an own
    /// role.
    void StoreRole(const std::shared_ptr<BaseRoleSync>& record);

    ListenerList<RoleDataListener> roleDataListeners;
    std::shared_ptr<NET_SIS_get_role_init_state_att> playerRoleAttData;
    std::shared_ptr<BaseRoleSync> playerBaseRoleData;  // points to the baseRole of playerRoleAttData
    std::shared_ptr<BaseRoleSync> controlledRole;
    RoleMap roleDatas;
    RoleMap otherRoleDatas;
    std::string roleName;
    int32_t equipWeight = 0;
    int32_t bagWeight = 0;
};

}  // namespace tyrsk
