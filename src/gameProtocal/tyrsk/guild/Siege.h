#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk::guild {

/// Client: asks for the siege blessing.
struct NET_SIC_SBK_Get_blessing {};

/// Server: the result of asking for the siege blessing.
struct NET_SIS_SBK_Get_blessing {
    int32_t result{};
};

/// Client: asks who leads the siege.
struct NET_SIC_SBK_LeaderData {};

/// Server: who leads the siege.
struct NET_SIS_SBK_LeaderData {
    int32_t dwRoleID{};
    int32_t dwGuildID{};
    int32_t iHoldNum{};
};

}  // namespace tyrsk::guild
