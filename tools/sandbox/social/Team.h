#pragma once

#include "sandbox/world/Role.h"

namespace sandbox {

struct Team {
    Role& Leader() const { return *members.front(); }
    bool IsFull() const;

    int32_t id = 0;
    /// Leading roles, the team's leader first.
    std::vector<Role*> members;
    /// One entry for each application that waits.
    std::vector<Role*> applicants;
};

/// Of any member of a family; null for none. A team goes away with its last player: do not keep the pointer.
Team* TeamOf(const Role& role);
/// 0 for none.
int32_t TeamIdOf(const Role& role);
bool AreTeammates(const Role& one, const Role& other);
/// The oldest first.
std::vector<Team*> AllTeams();
/// The villager whose team is always there.
Role& OpenTeamLeader();

// Each of these tells the clients. The first two are for a role without a team.

Team& FoundTeam(Role& leader);
void JoinTeam(Team& team, Role& role);
void LeaveTeam(Role& role, bool kicked = false);
void HandOver(Team& team, Role& member);

/// For each role whose team, or whose team's leader, has changed.
struct TeamChanged {
    Role& role;
};

}  // namespace sandbox
