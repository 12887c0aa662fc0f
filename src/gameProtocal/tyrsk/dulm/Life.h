#pragma once

#include "gameProtocal/Wire.h"
#include "gameProtocal/tyrsk/RoleList.h"

namespace tyrsk::dulm {

/// Server: the life of the leader who has just died.
struct S2C_RoleDeadRecord {
    uint8_t byDeadType{};  // an EADT_ value
    int16_t nBirthNum{};
    int32_t nBirthAge{};   // age in days on the day nBirthTime
    int32_t nBirthTime{};  // day of the world calendar
    int32_t dwKillId{};
    std::vector<int32_t> nLevelAge{};  // age in days on reaching each level, in table order
};

/// Client: starts again with a new leader.
struct C2S_RoleReborn {
    CreateForceRoleData cfr{};
};

/// Client: reincarnates the player's role.
struct C2S_KillSelf {};

/// One family member in the report on the player's absence.
struct RoleOfflineSync {
    int32_t dwRoleId{};
    int32_t nAge{};  // days
    int32_t life{};  // life span in days
    int32_t nExp{};
    int16_t nLevel{};
    bool bIsDead{};
    FixedText<8> szName{};
};

/// Server: what became of the family while the player was away.
struct S2C_ShowRoleOfflineInfo {
    int32_t nTime{};  // days away
    std::vector<RoleOfflineSync> info{};
};

}  // namespace tyrsk::dulm
