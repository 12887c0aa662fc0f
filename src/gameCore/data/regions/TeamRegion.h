#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "Zevrin.CoreModule/ListenerList.h"
#include "Zevrin.CoreModule/OrderedMap.h"
#include "gameBase/Prelude.h"
#include "gameCore/data/Cache.h"

namespace tyrsk {

namespace team {
struct NET_SIS_change_leader;
struct NET_SIS_role_state_to_team;
struct NET_SIS_team_leader_set;
}  // namespace team

/// The player's team. Its changes go to the message log too; a notice about a role whose name has not arrived is left
/// out.
class TeamRegion {
public:
    class TeamListener {
    public:
        virtual void OnTeamMemberChanged() {}

    protected:
        ~TeamListener() = default;
    };

    void AddTeamListener(TeamListener* listener) { teamListeners.Add(listener); }
    void RemoveTeamListener(TeamListener* listener) { teamListeners.Remove(listener); }

    /// The slots: the leader, the other members, then zeros.
    const std::vector<int32_t>& TeamMembers() const { return TeamSlots(); }
    int TeamMemberCount() const;
    /// 0 outside a team.
    int32_t playerTeamLeaderId() const;
    /// A team visits its leader's home.
    bool IsSelefHomeLand() const;
    /// -1 for a role that is no member.
    int FindTeamMemberIndex(int32_t roleId) const;

    void UpdatePlayerTeamData(const team::NET_SIS_team_leader_set& data);
    void UpdatePlayerTeamData(const team::NET_SIS_change_leader& data);
    /// Ids beyond the last slot are dropped.
    void SetTeamMembers(std::span<const int32_t> ids);
    void OnRemoteUpdateTeamMember(const team::NET_SIS_role_state_to_team& data);
    bool AddTeamMember(int32_t roleId);
    void RemoveTeamMember(int32_t roleId);
    void OnTeamMemberOffline(int32_t roleId) { SetTeamMemberOnline(roleId, false); }
    void OnTeamMemberOnline(int32_t roleId) { SetTeamMemberOnline(roleId, true); }
    /// `attType` is an ERRA_ code. Nothing for a role that has never been a member.
    void UpdateTeamDataBySingleRoleStatusChange(int32_t roleId, int32_t attType, int32_t attValue);
    /// Gives the members' units the team mark of the player's.
    void UpdateOtherTeamMember();
    void ClearTeamData();

    void ShowOtherJoinTeam(int32_t roleId) const;
    void ShowOtherLeaveTeam(int32_t roleId) const;
    void ShowTeamLeaderChange() const;

    /// The last state of everyone who has been a member.
    OrderedMap<int32_t, std::shared_ptr<team::NET_SIS_role_state_to_team>> TeamMembersDetail;

private:
    std::vector<int32_t>& TeamSlots() const;
    void SetTeamMemberOnline(int32_t roleId, bool online);
    void OnTeamMemberChanged() { teamListeners.Notify(&TeamListener::OnTeamMemberChanged); }

    ListenerList<TeamListener> teamListeners;
    /// Sized on first use, when the configuration has been loaded.
    mutable std::vector<int32_t> teamMembers;
};

}  // namespace tyrsk
