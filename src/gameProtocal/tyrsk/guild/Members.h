#pragma once

#include "gameProtocal/Wire.h"
#include "gameProtocal/tyrsk/guild/GuildRecords.h"

namespace tyrsk::guild {

/// Client: requests the member list.
struct NET_SIC_guild_get_all_member {};

/// Server: the member list, in one or more messages.
struct NET_SIS_guild_get_all_member {
    uint8_t b_Init{};  // 0 or 1: replace the list, other values: append to it
    std::vector<tagGuildMemInfo> byData{};
};

/// Client: gives a member another position, but never that of the leader.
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

/// Client: gives up the player's position in the guild.
struct NET_SIC_guild_demiss {};

/// Server: a member gave up a position.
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

/// Client: makes another member the leader of the guild.
struct NET_SIC_guild_trunover {
    int32_t dw_role_id{};
    int32_t dw_safe_code{};
};

/// Server: the guild has a new leader.
struct NET_SIS_guild_trunover_broad {
    int32_t dwSrcRoleID{};  // the former leader
    int32_t dwDstRoleID{};  // the new leader
    FixedText<32> szName{};
};

}  // namespace tyrsk::guild
