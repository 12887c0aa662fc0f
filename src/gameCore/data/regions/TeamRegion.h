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

/// The player's team. Most of its changes are also written to the message log.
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

    /// The ids of the leader and of the other members, then 0 for each empty slot.
    const std::vector<int32_t>& TeamMembers() const { return TeamSlots(); }
    int TeamMemberCount() const;
    /// 0 without a team.
    int32_t playerTeamLeaderId() const;
    /// Returns true when the player has no team or leads it. The others in a team visit the home of their leader.
    bool IsSelefHomeLand() const;
    /// -1 when the role is not in the team.
    int FindTeamMemberIndex(int32_t roleId) const;

    void UpdatePlayerTeamData(const team::NET_SIS_team_leader_set& data);
    void UpdatePlayerTeamData(const team::NET_SIS_change_leader& data);
    /// Ignores ids beyond the last slot.
    void SetTeamMembers(std::span<const int32_t> ids);
    void OnRemoteUpdateTeamMember(const team::NET_SIS_role_state_to_team& data);
    bool AddTeamMember(int32_t roleId);
    void RemoveTeamMember(int32_t roleId);
    void OnTeamMemberOffline(int32_t roleId) { SetTeamMemberOnline(roleId, false); }
    void OnTeamMemberOnline(int32_t roleId) { SetTeamMemberOnline(roleId, true); }
    /// `attType` is an ERRA_ code. Does nothing for a role that TeamMembersDetail does not have.
    void UpdateTeamDataBySingleRoleStatusChange(int32_t roleId, int32_t attType, int32_t attValue);
    /// Gives the members' units the id of the player's team.
    void UpdateOtherTeamMember();
    void ClearTeamData();

    void ShowOtherJoinTeam(int32_t roleId) const;
    void ShowOtherLeaveTeam(int32_t roleId) const;
    void ShowTeamLeaderChange() const;

    /// The latest state that the server has sent for each member. Former members stay in the map until ClearTeamData.
    OrderedMap<int32_t, std::shared_ptr<team::NET_SIS_role_state_to_team>> TeamMembersDetail;

private:
    std::vector<int32_t>& TeamSlots() const;
    void SetTeamMemberOnline(int32_t roleId, bool online);
    void OnTeamMemberChanged() { teamListeners.Notify(&TeamListener::OnTeamMemberChanged); }

    ListenerList<TeamListener> teamListeners;
    /// TeamSlots() sets the size on first use, because the size comes from the configuration.
    mutable std::vector<int32_t> teamMembers;
};

}  // namespace tyrsk
