/*
 * Tracks the player's team as a fixed row of slots, with the leader in the first slot and 0 in
 * empty slots. Changes to the slots end in OnTeamMemberChanged, and a new leader or a joining
 * member also gives a notice. TeamMembersDetail is separate: it may have a record for a role that
 * has no slot. Whether the player has a team is decided by the team id in RoleRegion, not by the
 * slots.
 */
#include "gameCore/data/regions/TeamRegion.h"

#include <algorithm>

#include "Zevrin.CoreModule/Logger.h"
#include "engine/text/RichText.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/data/DataPool.h"
#include "gameCore/data/GameEvents.h"
#include "gameCore/data/Route.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameProtocal/tyrsk/OwnRole.h"
#include "gameProtocal/tyrsk/team/Membership.h"

namespace tyrsk {
namespace {

constexpr char kPlayerLeads[] = "E_Client_304";
constexpr char kOtherLeads[] = "E_Client_305";
constexpr char kOtherJoined[] = "E_Client_306";
constexpr char kOtherLeft[] = "E_Client_307";
constexpr char kPlayerLeft[] = "E_Client_308";
constexpr char kPlayerJoined[] = "E_Client_310";

void Record(const std::string& notice) {
    routes::ShowRecord(notice, false);
}

void RecordAboutOther(const char* key, int32_t roleId) {
    if (roleId == Cache<RoleRegion>().playerRoleId()) return;
    if (const std::string* name = DataPool::Instance().RequestRoleName(roleId))
        Record(StringConfig::GetFormatValue(key, AsWritten(*name)));
}

}  // namespace

std::vector<int32_t>& TeamRegion::TeamSlots() const {
    // Sizes the row at first use. The minimum of 1 keeps front() valid in playerTeamLeaderId, even
    // with a configured size of 0.
    if (teamMembers.empty()) teamMembers.resize(std::max(GAMECFG::Instance().teamMemberMaxNum, 1));
    return teamMembers;
}

int TeamRegion::TeamMemberCount() const {
    return static_cast<int>(std::ranges::count_if(teamMembers, [](int32_t id) { return id != 0; }));
}

int32_t TeamRegion::playerTeamLeaderId() const {
    return Cache<RoleRegion>().playerTeamId() != 0 ? TeamSlots().front() : 0;
}

bool TeamRegion::IsSelefHomeLand() const {
    return TeamMemberCount() == 0 || playerTeamLeaderId() == Cache<RoleRegion>().playerRoleId();
}

int TeamRegion::FindTeamMemberIndex(int32_t roleId) const {
    const auto slot = std::ranges::find(teamMembers, roleId);
    // Empty slots hold 0, so a search for 0 could find one; it must give -1 instead.
    return roleId == 0 || slot == teamMembers.end() ? -1 : static_cast<int>(slot - teamMembers.begin());
}

void TeamRegion::UpdatePlayerTeamData(const team::NET_SIS_team_leader_set& data) {
    // Read the old leader before the team id and the slots change. The comparison below tells the
    // cases apart: from 0 to another role means that the player joined, and from a leader to 0
    // that the player left. From 0 to the player's own id gives no notice.
    const int32_t oldLeader = playerTeamLeaderId();
    if (const auto att = Cache<RoleRegion>().PlayerRoleAttData()) att->dwTeamId = data.dwTeamID;
    SetTeamMembers(data.dwRoleID);
    Raise(AllegianceChanged{});

    const int32_t newLeader = playerTeamLeaderId();
    if (newLeader == oldLeader) return;
    if (newLeader == 0) {
        Record(StringConfig::GetValue(kPlayerLeft));
    } else if (oldLeader != 0) {
        ShowTeamLeaderChange();
    } else if (newLeader != Cache<RoleRegion>().playerRoleId()) {
        Record(StringConfig::GetValue(kPlayerJoined));
    }
}

void TeamRegion::UpdatePlayerTeamData(const team::NET_SIS_change_leader& data) {
    const int from = FindTeamMemberIndex(data.dwLeaderID);
    const int to = FindTeamMemberIndex(data.dwNewLeaderID);
    // Both roles must have a slot. The swap leaves the other slots alone: 7, 9, 4 with the new
    // leader 4 becomes 4, 9, 7.
    if (from < 0 || to < 0 || from == to) return;
    std::swap(teamMembers[from], teamMembers[to]);
    // This must follow the swap, because it reads the leader from the first slot.
    ShowTeamLeaderChange();
    OnTeamMemberChanged();
}

void TeamRegion::SetTeamMembers(std::span<const int32_t> ids) {
    std::vector<int32_t>& slots = TeamSlots();
    // With 5 slots, the ids 7 and 9 give 7, 9, 0, 0, 0. Ids beyond the last slot are dropped.
    for (size_t i = 0; i < slots.size(); ++i) slots[i] = i < ids.size() ? ids[i] : 0;
    OnTeamMemberChanged();
}

void TeamRegion::OnRemoteUpdateTeamMember(const team::NET_SIS_role_state_to_team& data) {
    // Stored before the checks, so the details are there even if the role gets its slot later.
    TeamMembersDetail[data.dw_role_id] = std::make_shared<team::NET_SIS_role_state_to_team>(data);
    if (FindTeamMemberIndex(data.dw_role_id) >= 0) return OnTeamMemberChanged();
    if (Cache<RoleRegion>().playerTeamId() == 0) return;  // the player has left the team, or has not joined it yet
    if (!AddTeamMember(data.dw_role_id)) Logger::Warn("AddTeamMember failed!");
}

bool TeamRegion::AddTeamMember(int32_t roleId) {
    ShowOtherJoinTeam(roleId);
    // Stops at the first 0, so finding a duplicate relies on members standing without gaps. The
    // result is also false when every slot is taken.
    for (int32_t& slot : TeamSlots()) {
        if (slot == roleId) {
            Logger::Warn("AddTeamMember duplicate!");
            return false;
        }
        if (slot == 0) {
            slot = roleId;
            OnTeamMemberChanged();
            return true;
        }
    }
    return false;
}

void TeamRegion::RemoveTeamMember(int32_t roleId) {
    const int index = FindTeamMemberIndex(roleId);
    if (index < 0) return;
    // Closes the gap and keeps the length of the row: 7, 9, 4, 0 without 9 becomes 7, 4, 0, 0.
    // Removing the first member moves the next one into the leader's slot.
    teamMembers.erase(teamMembers.begin() + index);
    teamMembers.push_back(0);
    OnTeamMemberChanged();
}

void TeamRegion::SetTeamMemberOnline(int32_t roleId, bool online) {
    const auto* detail = TeamMembersDetail.Find(roleId);
    if (!detail) return;
    (*detail)->b_online = online;
    OnTeamMemberChanged();
}

void TeamRegion::UpdateTeamDataBySingleRoleStatusChange(int32_t roleId, int32_t attType, int32_t attValue) {
    const auto* detail = TeamMembersDetail.Find(roleId);
    if (!detail) return;
    team::NET_SIS_role_state_to_team& member = **detail;
    switch (attType) {
        case Constants::ERRA_MaxHP: member.nMaxHP = attValue; break;
        case Constants::ERRA_HP: member.nHP = attValue; break;
        case Constants::ERRA_MaxMP: member.nMaxMP = attValue; break;
        case Constants::ERRA_MP: member.nMP = attValue; break;
        // Skips OnTeamMemberChanged for attributes that are not copied here.
        default: return;
    }
    OnTeamMemberChanged();
}

void TeamRegion::UpdateOtherTeamMember() {
    for (const int32_t roleId : teamMembers) {
        if (roleId != 0) Raise(TeammateListed{roleId});
    }
}

void TeamRegion::ClearTeamData() {
    TeamMembersDetail.clear();
    std::ranges::fill(teamMembers, 0);
    OnTeamMemberChanged();
}

void TeamRegion::ShowOtherJoinTeam(int32_t roleId) const {
    RecordAboutOther(kOtherJoined, roleId);
}

void TeamRegion::ShowOtherLeaveTeam(int32_t roleId) const {
    RecordAboutOther(kOtherLeft, roleId);
}

void TeamRegion::ShowTeamLeaderChange() const {
    const int32_t leader = playerTeamLeaderId();
    if (leader == Cache<RoleRegion>().playerRoleId()) {
        Record(StringConfig::GetValue(kPlayerLeads));
    } else {
        RecordAboutOther(kOtherLeads, leader);
    }
}

}  // namespace tyrsk
