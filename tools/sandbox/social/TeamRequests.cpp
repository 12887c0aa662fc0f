// The players' requests about teams: to create, list, invite and apply, and the commands of the team's leader.

#include "gameProtocal/tyrsk/team/Invitations.h"
#include "gameProtocal/tyrsk/team/Membership.h"
#include "gameProtocal/tyrsk/team/TeamList.h"
#include "sandbox/Rules.h"
#include "sandbox/combat/Fight.h"
#include "sandbox/social/Team.h"
#include "sandbox/social/Villagers.h"
#include "sandbox/world/Dates.h"

namespace sandbox {
namespace {

/// Error codes: the client shows the text "E_Team_<code>".
enum TeamError : int32_t {
    kMateOffline = 1,
    kMateHasTeam,
    kTeamFull,
    kNotLeader,
    kHaveTeam,
    kHaveNoTeam,
    kNotMember,
    kOfferLapsed,
    kOfferDeclined,
    kNotOneself,
};

constexpr double kApplicationSeconds = 300, kVillagerInvitesEvery = 30;

struct Invitations {
    /// The roles that have invited this role and wait for an answer. A role that has invited it twice is listed twice.
    std::vector<Role*> from;
    double nextOfVillager = 0;
};

bool TakeOne(std::vector<Role*>& offers, const Role* role) {
    const auto found = std::ranges::find(offers, role);
    if (found == offers.end()) return false;
    offers.erase(found);
    return true;
}

void ReportTo(const Role& role, int32_t error) {
    role.Send(team::NET_SIS_invite_to_leader{error});
}

Team* TeamLedBy(const Role* role) {
    Team* team = role ? TeamOf(*role) : nullptr;
    return team && &team->Leader() == role ? team : nullptr;
}

/// Returns 0 if the sender may give a command about this member, otherwise an error code.
int32_t WhyNotCommand(const Role* sender, const Role* member) {
    if (!TeamLedBy(sender)) return kNotLeader;
    if (member == sender) return kNotOneself;
    return member && AreTeammates(*sender, *member) ? 0 : kNotMember;
}

void AnswerApplication(Role& leader, Role& applicant, bool accepted) {
    Team* team = TeamLedBy(&leader);
    if (!team) return ReportTo(leader, kNotLeader);
    if (!TakeOne(team->applicants, &applicant)) return ReportTo(leader, kOfferLapsed);
    const int32_t error = !accepted               ? kOfferDeclined
                          : team->IsFull()        ? kTeamFull
                          : !applicant.IsOnline() ? kMateOffline
                                                  : 0;
    applicant.Send(team::NET_SIS_apply_join_team_reply{leader.Id(), applicant.Id(), error});
    if (error == 0) return JoinTeam(*team, applicant);
    ReportTo(applicant, error);
    if (accepted) ReportTo(leader, error);
}

void Apply(Role& applicant, Team& team) {
    Role& leader = team.Leader();
    if (team.IsFull()) return ReportTo(applicant, kTeamFull);
    if (!leader.IsOnline()) return ReportTo(applicant, kMateOffline);
    team.applicants.push_back(&applicant);
    // The client compares this date with UTC, not with the server's time.
    const int32_t lapses = ServerTime::GetServFormatTime(Clock::UtcNow().AddSeconds(kApplicationSeconds));
    leader.Send(team::NET_SIS_apply_data{{.dw_role_id = applicant.Id(),
                                          .dw_time = lapses,
                                          .eClassEx = static_cast<uint8_t>(applicant.profession),
                                          .bySex = applicant.record.bySex,
                                          .nLevel = applicant.record.nLevel}});
    if (IsVillager(leader))
        After(kVillagerDelay, [&leader, &applicant] { AnswerApplication(leader, applicant, true); });
}

/// Adds the guest to the inviter's team if the guest has accepted. Creates this team if necessary.
void AnswerInvitation(Role& guest, Role& inviter, bool accepted) {
    if (!TakeOne(guest.State<Invitations>().from, &inviter)) return ReportTo(guest, kOfferLapsed);
    if (!accepted) return ReportTo(inviter, kOfferDeclined);
    if (TeamOf(guest)) return ReportTo(guest, kHaveTeam);
    if (!inviter.IsOnline()) return ReportTo(guest, kMateOffline);
    Team* team = TeamOf(inviter);
    if (team && team->IsFull()) return ReportTo(IsVillager(guest) ? inviter : guest, kTeamFull);
    JoinTeam(team ? *team : FoundTeam(inviter), guest);
}

void Invite(Role& inviter, Role& guest) {
    const Team* team = TeamOf(inviter);
    if (TeamOf(guest)) return ReportTo(inviter, kMateHasTeam);
    if (team && team->IsFull()) return ReportTo(inviter, kTeamFull);
    if (!guest.IsOnline()) return ReportTo(inviter, kMateOffline);
    const Role& leader = team ? team->Leader() : inviter;
    guest.State<Invitations>().from.push_back(&inviter);
    guest.Send(team::NET_SIS_invite_join_team{.dwLeaderID = leader.Id(),
                                              .dwDestRoleID = guest.Id(),
                                              .dwTeamMenRoleID = inviter.Id(),
                                              .level = leader.record.nLevel,
                                              .roleType = static_cast<uint8_t>(leader.profession),
                                              .sex = leader.record.bySex});
    if (IsVillager(guest)) After(kVillagerDelay, [&guest, &inviter] { AnswerInvitation(guest, inviter, true); });
}

team::STeamListInfo Listing(const Team& team) {
    team::STeamListInfo info{.dwLeaderID = team.Leader().Id(), .byNum = static_cast<uint8_t>(team.members.size())};
    for (size_t i = 0; i < std::min(team.members.size(), info.mate.size()); ++i) {
        info.mate[i] = {team.members[i]->record.bySex, team.members[i]->record.nAppearance};
    }
    return info;
}

}  // namespace

ANSWER(team::NET_SIC_own_create_team) {
    Role* leader = RoleOf(session);
    if (!leader) return;
    if (TeamOf(*leader)) return session.Send(team::NET_SIS_own_create_team{kHaveTeam});
    session.Send(team::NET_SIS_own_create_team{});
    FoundTeam(*leader);
    After(kVillagerDelay, [leader] {
        Team* team = TeamLedBy(leader);
        for (Role* villager : {&TheVillager(Villager::Lu), &TheVillager(Villager::Hua)}) {
            if (team && !TeamOf(*villager)) Apply(*villager, *team);
        }
    });
}

ANSWER(team::NET_C2S_Team_List) {
    Role* role = RoleOf(session);
    if (!role) return;
    team::NET_S2C_Team_List list;
    for (const Team* team : AllTeams()) {
        if (!team->IsFull() && team->Leader().IsOnline()) list.listInfos.push_back(Listing(*team));
    }
    list.dwMatchingTeamNum = static_cast<int16_t>(list.listInfos.size());
    session.Send(list);

    double& due = role->State<Invitations>().nextOfVillager;
    if (Now() < due) return;
    due = Now() + kVillagerInvitesEvery;
    Invite(OpenTeamLeader(), *role);
}

ANSWER(team::NET_SIC_invite_join_team) {
    Role* sender = RoleOf(session);
    Role* named = FindLeader(request.dwDestRoleID);
    if (!sender) return;
    if (!named || named == sender) return ReportTo(*sender, named ? kNotOneself : kMateOffline);
    !TeamOf(*sender) && TeamOf(*named) ? Apply(*sender, *TeamOf(*named)) : Invite(*sender, *named);
}

ANSWER(team::NET_SIC_invite_reply) {
    Role *guest = RoleOf(session), *inviter = FindLeader(request.dwTeamMenRoleID);
    if (guest && inviter) AnswerInvitation(*guest, *inviter, request.bAgree);
}

ANSWER(team::NET_SIC_apply_join_team_reply) {
    Role *leader = RoleOf(session), *applicant = FindLeader(request.dwDestRoleID);
    if (leader && applicant) AnswerApplication(*leader, *applicant, request.bApply);
}

ANSWER(team::NET_SIC_clean_apply) {
    if (Team* team = TeamLedBy(RoleOf(session))) team->applicants.clear();
}

ANSWER(team::NET_SIC_leave_team) {
    Role* role = RoleOf(session);
    if (!role || !TeamOf(*role)) return session.Send(team::NET_SIS_leave_team{.dw_error_code = kHaveNoTeam});
    LeaveTeam(*role);
}

ANSWER(team::NET_SIC_kick_member) {
    Role* member = FindLeader(request.dwDestRoleID);
    const int32_t error = WhyNotCommand(RoleOf(session), member);
    error != 0 ? session.Send(team::NET_SIS_kick_member{request.dwDestRoleID, error}) : LeaveTeam(*member, true);
}

ANSWER(team::NET_SIC_change_leader) {
    Role* member = FindLeader(request.dwNewLeader);
    int32_t error = WhyNotCommand(RoleOf(session), member);
    if (error == 0 && !member->IsOnline()) error = kMateOffline;
    error != 0 ? session.Send(team::NET_SIS_change_leader{.dw_error_code = error})
               : HandOver(*TeamOf(*member), *member);
}

}  // namespace sandbox
