#pragma once

#include "gameProtocal/Wire.h"
#include "gameProtocal/tyrsk/guild/GuildRecords.h"

namespace tyrsk::guild {

/// Client: asks for the member list.
struct NET_SIC_guild_get_all_member {};

/// Server: the member list, whole or in pieces.
struct NET_SIS_guild_get_all_member {
    uint8_t b_Init{};  // 0 and 1 start the list afresh
    std::vector<tagGuildMemInfo> byData{};
};

/// Client: gives a member another position, never the leader's.
struct NET_SIC_guild_appoint {
    int32_t dw_role_id{};
    int32_t ePos{};  // an EGMP_ position
};

/// Server: a member's position changed.
struct NET_SIS_guild_appoint_broad {
    int32_t dwSrcRoleID{};
    int32_t dwDstRoleID{};
    int32_t ePos{};
    FixedText<32> szName{};
};

/// Client: resigns a position.
struct NET_SIC_guild_demiss {};

/// Server: a member resigned a position.
struct NET_SIS_guild_demiss_broad {
    int32_t dw_role_id{};
    uint8_t n8OldGuildPos{};
};

/// Client: expels a member.
struct NET_SIC_guild_kick {
    int32_t dw_role_id{};
};

/// Server: a member was expelled.
struct NET_SIS_guild_kick_broad {
    int32_t dwDstRoleID{};
};

/// Client: leaves the guild.
struct NET_SIC_guild_leave {};

/// Server: a member left the guild.
struct NET_SIS_guild_leave_broad {
    int32_t dwSrcRoleID{};
};

/// Client: hands the leadership to another member.
struct NET_SIC_guild_trunover {
    int32_t dw_role_id{};
    int32_t dw_safe_code{};
};

/// Server: the leadership changed hands.
struct NET_SIS_guild_trunover_broad {
    int32_t dwSrcRoleID{};  // the former leader
    int32_t dwDstRoleID{};  // the new leader
    FixedText<32> szName{};
};

}  // namespace tyrsk::guild
