#pragma once

#include "gameProtocal/Wire.h"
#include "gameProtocal/tyrsk/RoleList.h"

namespace tyrsk::dulm {

/// Server: the life story of the leader, who has just died.
struct S2C_RoleDeadRecord {
    uint8_t byDeadType{};  // an EADT_ value
    int16_t nBirthNum{};
    int32_t nBirthAge{};   // the leader's age in days on the day nBirthTime
    int32_t nBirthTime{};  // a day of the world calendar
    int32_t dwKillId{};
    /// The age in days at which each level was reached, in the order of the level table.
    std::vector<int32_t> nLevelAge{};
};

/// Client: continues the game with a new leader.
struct C2S_RoleReborn {
    CreateForceRoleData cfr{};
};

/// Client: reincarnates the player's role.
struct C2S_KillSelf {};

/// One family member in the report about the player's absence.
struct RoleOfflineSync {
    int32_t dwRoleId{};
    int32_t nAge{};  // days
    int32_t life{};  // life span in days
    int32_t nExp{};
    int16_t nLevel{};
    bool bIsDead{};
    FixedText<8> szName{};
};

/// Server: what happened to the family while the player was offline.
struct S2C_ShowRoleOfflineInfo {
    int32_t nTime{};  // length of the absence in days
    std::vector<RoleOfflineSync> info{};
};

}  // namespace tyrsk::dulm
