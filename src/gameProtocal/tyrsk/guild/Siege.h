#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk::guild {

/// Client: requests the blessing of the siege.
struct NET_SIC_SBK_Get_blessing {};

/// Server: the result of NET_SIC_SBK_Get_blessing.
struct NET_SIS_SBK_Get_blessing {
    int32_t result{};
};

/// Client: requests the leader of the siege.
struct NET_SIC_SBK_LeaderData {};

/// Server: the leader of the siege.
struct NET_SIS_SBK_LeaderData {
    int32_t dwRoleID{};
    int32_t dwGuildID{};
    int32_t iHoldNum{};
};

}  // namespace tyrsk::guild
