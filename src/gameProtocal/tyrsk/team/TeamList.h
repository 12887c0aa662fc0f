#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk::team {

/// The portrait of one member of a listed team.
struct TeamMate {
    uint8_t bySex{};
    std::array<int16_t, 9> nAppearance{};
};

/// One open team.
struct STeamListInfo {
    int32_t dwLeaderID{};
    uint8_t byNum{};  // how many of the mates are real
    int32_t dwMinLevel{};
    int32_t dwMaxLevel{};
    int32_t dwMinTransmigration{};
    int32_t dwMaxTransmigration{};
    std::array<TeamMate, 10> mate{};

    int32_t Identity() const { return dwLeaderID; }
};

/// Client: asks for the open teams.
struct NET_C2S_Team_List {
    uint8_t dwFatherTarget{};
    uint8_t dwSonTarget{};
    int32_t nType{};
};

/// Server: the open teams.
struct NET_S2C_Team_List {
    int16_t dwMatchingTeamNum{};
    std::vector<STeamListInfo> listInfos{};
};

/// Client: sets the team's target and the bounds on who may join.
struct NET_SIC_change_team_att {
    int32_t dwFatherTarget{};
    int32_t dwSonTarget{};
    int32_t dwMinLevel{};
    int32_t dwMaxLevel{};
    int32_t dwMinTransmigration{};
    int32_t dwMaxTransmigration{};
};

/// Server: the team's target and bounds, in narrower fields than the request's.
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

/// Client: sets whether others may join.
struct NET_SIC_change_team_can_join {
    bool canJoin{};
};

/// Server: whether others may join.
struct NET_SIS_change_team_can_join {
    bool canJoin{};
};

/// Where one member is.
struct SRolePos {
    int32_t dw_role_id{};
    int32_t dw_map_id{};
    float fX{};
    float fZ{};
};

/// Client: asks where the members are.
struct NET_SIC_role_position_to_team {};

/// Server: where the members are.
struct NET_SIS_role_position_to_team {
    std::vector<SRolePos> sInfo{};
};

}  // namespace tyrsk::team
