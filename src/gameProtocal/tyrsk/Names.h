#pragma once

#include "gameProtocal/Wire.h"
#include "gameProtocal/tyrsk/RoleRecords.h"

namespace tyrsk {

/// Client: requests the names of roles.
struct NET_SIC_role_set_some_name {
    std::vector<int32_t> dwAllID{};
};

/// Server: the names of roles.
struct NET_SIS_role_get_some_name {
    std::vector<tagRoleIDName> IdName{};
};

/// A guild's id with its name.
struct tagGuildIDName {
    int32_t dwID{};
    FixedText<32> szName{};
};

/// Client: requests the names of guilds.
struct NET_SIC_get_guild_name {
    std::vector<int32_t> dwGuildID{};
};

/// Server: the names of guilds.
struct NET_SIS_get_guild_name {
    std::vector<tagGuildIDName> szGuildName{};
};

}  // namespace tyrsk
