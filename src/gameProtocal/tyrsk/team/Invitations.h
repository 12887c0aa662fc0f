#pragma once

#include "gameProtocal/Wire.h"
#include "gameProtocal/tyrsk/Avatar.h"

namespace tyrsk::team {

/// One application to join the player's team.
struct tagApplyRoleData {
    int32_t dw_role_id{};
    int32_t dw_time{};   // packed server date at which the application expires
    uint8_t eClassEx{};  // profession
    uint8_t bySex{};
    int16_t nLevel{};
    uint8_t byRebirthLv{};
    int32_t dwGuildID{};
    std::array<int32_t, 8> dwEquipTypeID{};
    tagAvatarAtt AvatarAtt{};
    int32_t stEquipTeamInfo{};
};

/// Client: invites a role to a team. If only that role has a team, applies to join it.
struct NET_SIC_invite_join_team {
    int32_t dwDestRoleID{};
    int32_t dwRoleNameCrc{};
};

/// Server: an invitation to join a team.
struct NET_SIS_invite_join_team {
    int32_t dwLeaderID{};
    int32_t dwDestRoleID{};
    int32_t dwTeamMenRoleID{};  // the member who sent it
    int16_t level{};
    uint8_t byRebirthLv{};
    uint8_t roleType{};  // profession
    uint8_t sex{};
    int32_t dwGuildID{};

    int32_t Identity() const { return dwLeaderID; }
};

/// Client: accepts or refuses an invitation to a team.
struct NET_SIC_invite_reply {
    int32_t dwLeaderID{};
    int32_t dwTeamMenRoleID{};
    bool bAgree{};
};

/// Server: an invitation to a team was accepted or refused.
struct NET_SIS_invite_reply {
    bool bAgree{};
    int32_t dw_error_code{};
    std::vector<int32_t> dwTeamMemID{};
};

/// Server: whether an invitation could be sent.
struct NET_SIS_invite_to_leader {
    int32_t dw_error_code{};
};

/// Server: a role applied to join the player's team.
struct NET_SIS_apply_data {
    tagApplyRoleData st_ApplyRoleData{};

    int32_t Identity() const { return st_ApplyRoleData.dw_role_id; }
};

/// Client: the leader accepts or refuses an application.
struct NET_SIC_apply_join_team_reply {
    int32_t dwDestRoleID{};
    bool bApply{};  // whether the leader accepts
};

/// Server: the leader accepted or refused an application.
struct NET_SIS_apply_join_team_reply {
    int32_t dwLeaderId{};
    int32_t dwApplyRoleID{};
    int32_t dwError{};
};

/// Client: discards all open applications.
struct NET_SIC_clean_apply {};

/// Server: an application was withdrawn.
struct NET_S2C_delete_apply_data {
    int32_t dwRoleID{};
};

/// Server: requests the leader's approval for an invitation by another member.
struct NET_SIS_member_invite_join_team_to_leader {
    int32_t dwDestRoleID{};
    int32_t dwTeamMemID{};
    int16_t level{};
    uint8_t byRebirthLv{};
    uint8_t roleType{};
    uint8_t sex{};
    int32_t dwGuildID{};
};

/// Client: the leader approves or refuses a member's invitation.
struct NET_SIC_member_invite_join_team_replay {
    int32_t dwTeamMemID{};
    int32_t dwDestRoleID{};
    bool bAgree{};
};

/// Server: the result of a member's invitation.
struct NET_SIS_member_invite_join_team {
    int32_t dwError{};
};

/// Server: the answer to a member's invitation.
struct NET_SIS_member_invite_join_team_reply {
    int32_t dwDestRoleID{};
};

}  // namespace tyrsk::team
