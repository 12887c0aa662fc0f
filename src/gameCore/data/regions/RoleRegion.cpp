/*
 * Keeps the records of the player's family and of other families in two maps by id, and applies
 * the server's messages to them. A complete record goes through StoreRole, which picks the map by
 * IsOwnFamily and notifies the listeners about own roles. A change of single fields looks the
 * record up, writes into it and then notifies. Pets, the player's data and the controlled role
 * share their record objects with the map of own roles, so a write through one pointer shows
 * through the others.
 */
#include "gameCore/data/regions/RoleRegion.h"

#include <algorithm>

#include "Zevrin.CoreModule/Logger.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/StringConfig.h"
#include "gameConfigs/tables/LifeProfessionInfo.h"
#include "gameConfigs/tables/RoleLevelUp.h"
#include "gameCore/data/DataPool.h"
#include "gameCore/data/GameEvents.h"
#include "gameCore/data/RoleRecord.h"
#include "gameCore/data/regions/BuffRegion.h"
#include "gameCore/data/regions/FetusRegion.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/data/regions/PetRegion.h"
#include "gameCore/data/regions/QuestRegion.h"
#include "gameCore/data/regions/SkillRegion.h"
#include "gameCore/data/regions/StallRegion.h"
#include "gameCore/data/settings/PlayerSetting.h"
#include "gameProtocal/tyrsk/OwnRole.h"
#include "gameProtocal/tyrsk/UnitState.h"
#include "gameProtocal/tyrsk/hero/Hero.h"
#include "gameProtocal/tyrsk/pet/Pet.h"

namespace tyrsk {
namespace {

// Gives the realm's name at `level`, which need not be the role's present level. Beasts have their
// own column, and a level without a row gives an empty text.
std::string RealmOf(const BaseRoleSync& role, int32_t level) {
    const auto* row = config::RoleLevelUp::Find(level);
    return !row ? "" : IsBeast(role) ? row->monsterLvDes : row->lvDes;
}

void PostBreakthrough(std::string_view key, const BaseRoleSync& role, const std::string& reached) {
    Raise(ChatNotice{StringConfig::GetFormatValue(key, role.dwId, RoleNameOf(role), reached), Constants::ESCC_Person});
}

}  // namespace

// Queries

std::shared_ptr<BaseRoleSync> RoleRegion::ControllorRoleData() const {
    // Looks the id up again, because the map decides whether the role still belongs to the family.
    return controlledRole ? GetRoleData(ControllorId()) : nullptr;
}

int32_t RoleRegion::ControllorId() const {
    return controlledRole ? controlledRole->dwId : 0;
}

std::shared_ptr<BaseRoleSync> RoleRegion::GetRoleData(int32_t dwId) const {
    // The id 0 becomes the player's id here, so the functions built on this lookup accept 0 as the
    // player.
    const auto* role = roleDatas.Find(ResolveRoleId(dwId));
    return role ? *role : nullptr;
}

std::shared_ptr<BaseRoleSync> RoleRegion::GetOtherRoleData(int32_t dwId) const {
    const auto* role = otherRoleDatas.Find(dwId);
    return role ? *role : nullptr;
}

std::vector<std::shared_ptr<BaseRoleSync>> RoleRegion::GetRoleDatasWithoutDead() const {
    std::vector<std::shared_ptr<BaseRoleSync>> living;
    for (const auto& [id, role] : roleDatas) {
        if (!(role->dwState & Constants::ES_Dead)) living.push_back(role);
    }
    return living;
}

int32_t RoleRegion::GetDeadRoleNum() const {
    return static_cast<int32_t>(roleDatas.size() - GetRoleDatasWithoutDead().size());
}

int32_t RoleRegion::GetAttValue(int32_t attIdx, int32_t dwId) const {
    const auto role = GetRoleData(dwId);
    return role ? AttValue(*role, attIdx) : 0;
}

int32_t RoleRegion::GetAttValue(ActorAttrType type, int32_t dwId) const {
    return GetAttValue(static_cast<int32_t>(type), dwId);
}

bool RoleRegion::IsOwnFamily(const BaseRoleSync& role) const {
    return !playerBaseRoleData || role.nForceId == playerBaseRoleData->nForceId;
}

// Complete records

void RoleRegion::TryRequestPlayerRoleAttData() {
    if (playerBaseRoleData) return;
    PlayerSetting::Instance().RequestFromServer();
    RequestInitState(Constants::ERIT_Att);
    RequestInitState(Constants::ERIT_Other);
}

void RoleRegion::InitRoleAttData(const NET_SIS_get_role_init_state_att& data) {
    const BaseRoleSync& role = data.baseRole;
    // The same role keeps its object and is overwritten in place, so pointers taken earlier see
    // the new data. Another role gets a new object, and clearing controlledRole makes the player
    // the controlled role again below.
    if (!playerRoleAttData || playerRoleId() != role.dwId) {
        playerRoleAttData = std::make_shared<NET_SIS_get_role_init_state_att>();
        controlledRole.reset();
    }
    *playerRoleAttData = data;
    // An aliasing pointer: it points to baseRole but shares ownership of the whole message, so a
    // holder of the base record keeps the complete object alive.
    playerBaseRoleData = {playerRoleAttData, &playerRoleAttData->baseRole};
    if (!controlledRole) controlledRole = playerBaseRoleData;  // a repeated message keeps the role
    roleName = role.szName.Text();
    DataPool::Instance().SetRoleName(role.dwId, role.szName.Text());

    if (!Cache<StallRegion>().IsPlayerRoleInStalling()) Cache<StallRegion>().ClearAllStallGrids();
    Cache<BuffRegion>().InitRoleBuff(role.dwId, role.Buff);
    Cache<SkillRegion>().InitRoleSkillList(role.dwId, role.dwLearnSkillId, role.nLearnSkillExp);
    if (hadGuild()) DataPool::Instance().RequestGuildName(data.dwGuildID);
    // Needs playerBaseRoleData to be set: IsOwnFamily compares with it, and StoreRole recognises
    // the player's record by this pointer.
    StoreRole(playerBaseRoleData);
    roleDataListeners.Notify(&RoleDataListener::OnRoleDataInited, role.dwId);
}

void RoleRegion::InitRoleAttData(const pet::NET_SIS_init_all_pet_info& data) {
    for (const pet::tagPetInfo& info : data.sInfo) {
        const BaseRoleSync& role = info.baseRole;
        Cache<SkillRegion>().InitRoleSkillList(role.dwId, role.dwLearnSkillId, role.nLearnSkillExp);
        Cache<ItemRegion>().InitAllItemContainers(role.dwId);
        Cache<ItemRegion>().UpdateRoleEquip(info.sEquip, role.dwId);
    }
    Cache<PetRegion>().InitPetList(data.sInfo);
    for (const pet::tagPetInfo& info : data.sInfo) {
        // The pet list must be filled first, since UpdateRoleBaseData then stores a pointer into
        // the pet's own record. A record that GetPet does not find is skipped.
        if (Cache<PetRegion>().GetPet(info.baseRole.dwId)) UpdateRoleBaseData(info.baseRole);
    }
}

void RoleRegion::UpdateRoleBaseData(const BaseRoleSync& data) {
    std::shared_ptr<BaseRoleSync> record;
    if (IsOwnFamily(data)) {
        // The pet comes first, so that the pet and roleDatas share one base record instead of
        // keeping two copies.
        if (const auto pet = Cache<PetRegion>().GetPet(data.dwId))
            record = {pet, &pet->baseRole};
        else if (const auto* held = roleDatas.Find(data.dwId))
            record = *held;
    }
    // Reached for an own role seen for the first time, and for each record of another family,
    // whose old object is therefore replaced and not overwritten.
    if (!record) record = std::make_shared<BaseRoleSync>();
    *record = data;
    StoreRole(record);
}

void RoleRegion::UpdateRoleBaseData(const pet::tagPetInfo& info) {
    const BaseRoleSync& role = info.baseRole;
    const bool own = IsOwnFamily(role);
    if (own) Cache<ItemRegion>().InitAllItemContainers(role.dwId);
    UpdateRoleBaseData(role);
    if (own) Cache<BuffRegion>().InitRoleBuff(role.dwId, role.Buff);
}

void RoleRegion::UpdateRoleBaseDataSync(const BaseRoleSync& data) {
    // Written before the call below, so that IsOwnFamily already compares with the new family. If
    // the player moves from nForceId 3 to 5, the stored value is 5 by then; otherwise 5 would
    // differ from 3 and the player's record would land in otherRoleDatas.
    if (playerBaseRoleData && data.dwId == playerRoleId()) *playerBaseRoleData = data;
    UpdateRoleBaseData(data);
    if (data.dwId == ControllorId()) roleDataListeners.Notify(&RoleDataListener::OnRoleDataInited, data.dwId);
    if (IsOwnFamily(data) && Cache<PetRegion>().GetPet(data.dwId)) Cache<PetRegion>().OnPetDataUpdated(data.dwId);
}

void RoleRegion::RemoveRoleData(int32_t dwId) {
    // Only an own role is announced, and after the erase, so GetRoleData already returns null for
    // it.
    if (roleDatas.erase(dwId)) roleDataListeners.Notify(&RoleDataListener::OnRoleDataRemove, dwId);
    otherRoleDatas.erase(dwId);
    Cache<FetusRegion>().RemoveFetus(dwId);
    Cache<PetRegion>().UnlistPet(dwId);
}

void RoleRegion::ShareRoleData(const std::shared_ptr<BaseRoleSync>& record) {
    auto* held = roleDatas.Find(record->dwId);
    // The player's record must stay a part of playerRoleAttData.
    if (!held || *held == playerBaseRoleData) return;
    // Must run before the entry is replaced, or the controlled role would stay on the old object
    // and miss later updates.
    if (controlledRole == *held) controlledRole = record;
    *held = record;
}

void RoleRegion::ClearRoleData() {
    playerRoleAttData.reset();
    playerBaseRoleData.reset();
    controlledRole.reset();
    roleDatas.clear();
    otherRoleDatas.clear();
}

// Also called with a record that the map holds already. Then the map keeps the same pointer, and
// the call serves to send the notifications.
void RoleRegion::StoreRole(const std::shared_ptr<BaseRoleSync>& record) {
    const bool own = IsOwnFamily(*record);
    (own ? roleDatas : otherRoleDatas).insert_or_assign(record->dwId, record);
    // Comes after the insertion, because the refresh reads the points through roleDatas.
    if (record == playerBaseRoleData) RefreshRoleAddPointRedpoint();
    if (own) OnRoleDataUpdate(record->dwId);
}

// Changes of single fields, for any role of the player's family

void RoleRegion::UpdateAttData(int32_t attType, int32_t attValue, int32_t dwId) {
    const auto role = GetRoleData(dwId);
    if (!role) return;
    // attType is an index into nAtt: with 10 entries, 0 to 9 pass, while -1 and 10 are logged and
    // dropped.
    if (attType < 0 || attType >= std::ssize(role->nAtt)) {
        Logger::Warn("Role {0} has no attribute {1}", role->dwId, attType);
        return;
    }
    role->nAtt[attType] = attValue;
    StoreRole(role);
    roleDataListeners.Notify(&RoleDataListener::OnRoleAttChanged, dwId, attType, attValue);
    Cache<PetRegion>().OnPetAttChanged(dwId);
}

void RoleRegion::UpdateRoleAttData(const NET_SIS_single_role_att_change& data) {
    UpdateAttData(data.eType, data.nValue, data.dw_role_id);
}

void RoleRegion::UpdateRoleAttData(const NET_SIS_mutiple_role_att_change& data) {
    for (const tagRoleAttValue& att : data.value) UpdateAttData(att.eType, att.nValue, data.dw_role_id);
}

void RoleRegion::UpdateRoleExpData(const NET_SIS_change_role_exp& data) {
    const auto role = GetRoleData(data.dwHeroId);
    if (!role) return;
    role->nCurLevelExp = data.nExp;
    StoreRole(role);
    roleDataListeners.Notify(&RoleDataListener::OnRoleExpChanged, data.dwHeroId);
    Cache<PetRegion>().OnPetAttChanged(data.dwHeroId);
}

void RoleRegion::UpdateRoleLevelData(const NET_SIS_change_role_level& data) {
    const auto role = GetRoleData(data.dw_role_id);
    if (!role) return;
    // The comparison below needs the old level, so nLevel is written only afterwards. Going from 9
    // to 10 posts a notice if the two rows name different realms; going from 10 to 9 posts none.
    const std::string realm = RealmOf(*role, data.nLevel);
    // A pet's realm has several levels, so a new level may not be a new realm.
    if (data.nLevel > role->nLevel && realm != RealmOf(*role, role->nLevel))
        PostBreakthrough("roleLvBreakthrough", *role, realm);
    role->nLevel = data.nLevel;
    role->nCurLevelExp = data.nCurExp;
    StoreRole(role);
    roleDataListeners.Notify(&RoleDataListener::OnRoleLevelChanged, role->dwId);
    if (Cache<PetRegion>().GetPet(role->dwId)) Cache<PetRegion>().OnPetDataUpdated(role->dwId);
    Cache<QuestRegion>().OnQuestPlayerRoleLevelChanged();
}

void RoleRegion::UpdateRoleState(const NET_SIS_set_state& data) {
    const auto role = GetRoleData(data.dw_role_id);
    if (!role) return;
    role->dwState = data.eState;
    // A handler already finds the role among the dead, because dwState is written first.
    if (data.eState & Constants::ES_Dead) Raise(FamilyMemberDied{role->dwId});
    OnRoleStateChanged(data.dw_role_id);
}

void RoleRegion::UpdateRoleSpecialState(int32_t roleID, int32_t state) {
    const auto role = GetRoleData(roleID);
    if (!role) return;
    role->dwSpecialState = state;
    roleDataListeners.Notify(&RoleDataListener::OnRoleSpecialStateChanged, roleID);
}

void RoleRegion::UpdateRoleBaseData(int32_t dwRoleId, int32_t nType, int32_t nValue) {
    const auto* held = roleDatas.Find(dwRoleId);
    if (!held) return;
    BaseRoleSync& role = **held;
    if (nType == Constants::ERA_Merit && playerRoleAttData) playerRoleAttData->nMerit = nValue;
    if (nType == Constants::ERA_Age) role.nAge = nValue;
    if (nType == Constants::ERA_Flair) role.nFlair = nValue;
    if (nType == Constants::ERA_WorkState) role.nWorkState = nValue;
    // nValue is ignored here: this type just resets the field.
    if (nType == Constants::ERA_BirthChild) role.dwBirthChild = 0;
    OnRoleDataUpdate(dwRoleId);
}

void RoleRegion::AddChild(int32_t dwId, int32_t dwChildId) {
    const auto role = GetRoleData(dwId);
    // Adding 7 to {4, 7} changes nothing and notifies nobody.
    if (!role || std::ranges::count(role->childs, dwChildId) > 0) return;
    role->childs.push_back(dwChildId);
    StoreRole(role);
}

void RoleRegion::UpdateSpouse(int32_t dwId, int32_t spouseID) {
    const auto role = GetRoleData(dwId);
    if (!role) return;
    role->dwSpouseID = spouseID;
    StoreRole(role);
}

void RoleRegion::ChangeName(const hero::NET_S2C_hero_change_name& data) {
    // Set for any id, also when no own role has it; the record itself changes only for an own
    // role.
    DataPool::Instance().SetRoleName(data.dwHeroId, data.szName.Text());
    if (const auto role = GetRoleData(data.dwHeroId)) {
        role->szName = data.szName;
        StoreRole(role);
        OnRoleDataUpdate(data.dwHeroId);
    }
    if (Cache<PetRegion>().GetPet(data.dwHeroId)) Cache<PetRegion>().OnPetNameChanged(data.dwHeroId);
}

void RoleRegion::RemoveTalent(int32_t nRoleId, int32_t nTalentId) {
    const auto role = GetRoleData(nRoleId);
    if (!role || role->sTalent.empty()) return;
    const auto held = std::ranges::find(role->sTalent, nTalentId, &dulm::TalentSync::id);
    // The entry is blanked and not erased, so the others keep their positions: {5, 8, 9} without 8
    // becomes {5, blank, 9}.
    if (held != role->sTalent.end()) *held = {};
    OnRoleDataUpdate(role->dwId);
}

void RoleRegion::AddTalent(int32_t nRoleId, const dulm::TalentSync& talent) {
    const auto role = GetRoleData(nRoleId);
    if (!role) return;
    const auto held = std::ranges::find(role->sTalent, talent.id, &dulm::TalentSync::id);
    if (held != role->sTalent.end())
        *held = talent;
    else
        role->sTalent.push_back(talent);
    OnRoleDataUpdate(role->dwId);
}

void RoleRegion::ChangeRoot(int32_t nRoleId, const dulm::S2C_ChangeRoot& data) {
    const auto role = GetRoleData(nRoleId);
    if (!role) return;
    role->nRoot = data.nRoot;
    role->nRootAttr = data.nRootAttr;
    role->nRootValue = data.nRootValue;
    OnRoleDataUpdate(role->dwId);
}

void RoleRegion::ChangeProfession(int32_t nRoleId, const dulm::S2C_UpdateProfessionData& recv) {
    const auto role = GetRoleData(nRoleId);
    if (!role) return;
    // Integer division gives the category, and the slots start at 0. With P for
    // kProfessionIdsPerCategory, ids P to 2P - 1 give slot 0 and 2P gives slot 1, while an id
    // below P gives -1 or less and is rejected.
    const int32_t slot = recv.data.nId / kProfessionIdsPerCategory - 1;
    if (slot < 0 || slot >= std::ssize(role->profession)) {
        Logger::Warn("Profession {0} belongs to no category", recv.data.nId);
        return;
    }
    // Taken before the slot is overwritten. A higher id in the same slot counts as a rise.
    const bool rose = role->profession[slot].nId < recv.data.nId;
    role->profession[slot] = recv.data;
    OnRoleDataUpdate(role->dwId);
    if (!rose) return;
    const auto* rank = config::LifeProfessionInfo::Find(recv.data.nId);
    PostBreakthrough("roleLifeBreakthrough", *role, rank ? rank->name : "");
}

void RoleRegion::OnRoleStateChanged(int32_t dwId) {
    roleDataListeners.Notify(&RoleDataListener::OnRoleStateChanged, dwId);
}

void RoleRegion::OnRoleDataUpdate(int32_t dwId) {
    roleDataListeners.Notify(&RoleDataListener::OnRoleDataUpdate, dwId);
}

}  // namespace tyrsk
