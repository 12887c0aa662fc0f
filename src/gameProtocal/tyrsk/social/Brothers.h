#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk::social {

/// One of the player's sworn brothers.
struct SBrotherMemberSync {
    int32_t dwRoleId{};
    int16_t nLevel{};
    uint8_t byClass{};
    uint8_t byPos{};  // rank among the brothers, 0 for the eldest
    uint8_t bySex{};
    int32_t nBrotherhood{};

    int32_t Identity() const { return dwRoleId; }
};

/// Server: the player's sworn brothers.
struct NET_S2C_SyncBrotherMemberList {
    uint8_t byBrotherPos{};  // the player's own rank among the brothers
    std::vector<SBrotherMemberSync> sInfo{};
};

/// Server: the player's brotherhood values.
struct NET_S2C_RoleBrotherInfo {
    int32_t nBrotherhood{};
    int32_t nFriendship{};
};

/// Client: requests to become an apprentice.
struct NET_SIC_add_master {};

}  // namespace tyrsk::social
