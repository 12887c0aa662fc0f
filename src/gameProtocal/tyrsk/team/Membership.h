#pragma once

#include "gameProtocal/Wire.h"
#include "gameProtocal/tyrsk/Avatar.h"

namespace tyrsk::team {

/// Client: creates a team. The player becomes its leader.
struct NET_SIC_own_create_team {
    uint8_t dwFatherTarget{};
    uint8_t dwSonTarget{};
    int16_t dwMinLevel{};
    int16_t dwMaxLevel{};
    uint8_t dwMinTransmigration{};
    uint8_t dwMaxTransmigration{};
};

/// Server: the result of creating a team. NET_SIS_team_leader_set then sends the team itself.
struct NET_SIS_own_create_team {
    int32_t dwError{};
    int32_t dwTeamId{};
};

/// Client: disbands the team.
struct NET_SIC_dismiss_team {};

/// Server: the result of disbanding the team.
struct NET_SIS_dismiss_team {
    int32_t dwError{};
};

/// Server: the id of a team.
struct NET_SIS_get_team_id {
    int32_t dwTeamID{};
};

/// Server: the player's team and all its members.
struct NET_SIS_team_leader_set {
    int32_t dwTeamID{};               // 0 for no team
    std::vector<int32_t> dwRoleID{};  // the leader first
};

/// Server: the complete data of one member.
struct NET_SIS_role_state_to_team {
    int32_t dw_role_id{};
    int32_t dwMapID{};
    uint8_t eClassEx{};  // profession
    uint8_t bySex{};
    uint8_t byRebirthLv{};
    int16_t nLevel{};
    int32_t nMaxHP{};
    int32_t nHP{};
    int32_t nMaxMP{};
    int32_t nMP{};
    float fX{};
    float fZ{};
    std::array<int32_t, 8> dwEquipTypeID{};
    tagAvatarAtt AvatarAtt{};
    int32_t n32_Rating{};
    bool b_online{};
    bool b_leader{};
    int32_t dwJointime{};
    int32_t dwServerID{};
    int32_t dwGuildID{};
    tagAvatarFashion sFashionData{};
    std::array<int16_t, 9> nAppearance{};
};

/// Server: a member is online again.
struct NET_SIS_member_online {
    int32_t dw_role_id{};
};

/// Client: leaves the team.
struct NET_SIC_leave_team {};

/// Server: a member left the team or went offline, or the player could not leave.
struct NET_SIS_leave_team {
    bool bLeaveLine{};  // true: the member is offline, but remains in the team
    int32_t dw_role_id{};
    int32_t dwLeaderID{};
    int32_t dw_error_code{};
};

/// Client: removes a member.
struct NET_SIC_kick_member {
    int32_t dwDestRoleID{};
};

/// Server: a member was removed, or removing one failed.
struct NET_SIS_kick_member {
    int32_t dwDestRoleID{};
    int32_t dw_error_code{};
};

/// Client: makes another member the team leader.
struct NET_SIC_change_leader {
    int32_t dwNewLeader{};
};

/// Server: the team has a new leader, or changing the leader failed.
struct NET_SIS_change_leader {
    int32_t dwLeaderID{};
    int32_t dwNewLeaderID{};
    int32_t dw_error_code{};
};

}  // namespace tyrsk::team
