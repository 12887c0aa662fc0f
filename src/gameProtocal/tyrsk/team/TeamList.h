#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk::team {

/// The portrait data of one member of a team in the list.
struct TeamMate {
    uint8_t bySex{};
    std::array<int16_t, 9> nAppearance{};
};

/// One team that can be joined.
struct STeamListInfo {
    int32_t dwLeaderID{};
    uint8_t byNum{};  // the number of members; the remaining portraits are unused
    int32_t dwMinLevel{};
    int32_t dwMaxLevel{};
    int32_t dwMinTransmigration{};
    int32_t dwMaxTransmigration{};
    std::array<TeamMate, 10> mate{};

    int32_t Identity() const { return dwLeaderID; }
};

/// Client: requests the teams that can be joined.
struct NET_C2S_Team_List {
    uint8_t dwFatherTarget{};
    uint8_t dwSonTarget{};
    int32_t nType{};
};

/// Server: the teams that can be joined.
struct NET_S2C_Team_List {
    int16_t dwMatchingTeamNum{};
    std::vector<STeamListInfo> listInfos{};
};

/// Client: sets the target of the team, and the range of levels and rebirths for its members.
struct NET_SIC_change_team_att {
    int32_t dwFatherTarget{};
    int32_t dwSonTarget{};
    int32_t dwMinLevel{};
    int32_t dwMaxLevel{};
    int32_t dwMinTransmigration{};
    int32_t dwMaxTransmigration{};
};

/// Server: the team's target, and the range of levels and rebirths for its members. These fields have smaller types
/// than the same fields of NET_SIC_change_team_att.
struct NET_SIS_change_team_att {
    uint8_t byBroadcastType{};
    uint8_t dwFatherTarget{};
    uint8_t dwSonTarget{};
    int16_t dwMinLevel{};
    int16_t dwMaxLevel{};
    uint8_t dwMinTransmigration{};
    uint8_t dwMaxTransmigration{};
    bool bMathing{};
    int32_t dwError{};
};

/// Client: sets whether other roles may join the team.
struct NET_SIC_change_team_can_join {
    bool canJoin{};
};

/// Server: whether other roles may join the team.
struct NET_SIS_change_team_can_join {
    bool canJoin{};
};

/// The position of one member.
struct SRolePos {
    int32_t dw_role_id{};
    int32_t dw_map_id{};
    float fX{};
    float fZ{};
};

/// Client: requests the positions of the members.
struct NET_SIC_role_position_to_team {};

/// Server: the positions of the members.
struct NET_SIS_role_position_to_team {
    std::vector<SRolePos> sInfo{};
};

}  // namespace tyrsk::team
