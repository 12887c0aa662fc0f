#pragma once

#include "gameProtocal/Wire.h"
#include "gameProtocal/tyrsk/guild/GuildRecords.h"

namespace tyrsk::guild {

/// Client: requests the list of guilds.
struct NET_SIC_get_all_guild_info {
    bool bSBKList{};
};

/// Server: the list of guilds, in one or more messages.
struct NET_SIS_get_all_guild_info {
    uint8_t b_Init{};  // 0: append to the list, other values: replace it
    std::vector<tagGuildWarInfo> s_guildInfo{};
};

/// Client: requests a guild's tenet.
struct NET_SIC_get_guild_tenet {
    int32_t dwGuildID{};
};

/// Server: a guild's tenet.
struct NET_SIS_get_guild_tenet {
    std::vector<int16_t> szGuildTenet{};  // UTF-16
};

/// Server: the player's guild, sent on request and when the player joins a guild.
struct NET_SIS_get_role_init_state_guild {
    tagGuildBase sGuildBase{};
    tagGuildMember sGuildMember{};
    std::vector<int16_t> szGuildTenet{};   // UTF-16; if empty, the text is unchanged
    std::vector<int16_t> szGuildSymbol{};  // UTF-16; if empty, the text is unchanged
};

/// Client: requests the guild's data again.
struct NET_SIC_synchronize_guild_info {};

/// Server: the guild's data.
struct NET_SIS_synchronize_guild_info {
    tagGuildBase sGuildInfo{};
};

/// Client: creates a guild.
struct NET_SIC_guild_create {
    uint8_t create_type{};
    uint8_t guildType{};  // 0 sect, 1 alliance, 2 family
    FixedText<8> szGuildName{};
    FixedText<8> szPosName0{};
    FixedText<8> szPosName3{};
    FixedText<8> szPosName4{};
    FixedText<8> szPosName5{};
    FixedText<8> szPosName6{};
};

/// Client: renames a guild.
struct NET_SIC_guild_change_name {
    int32_t dw_guild_id{};
    std::vector<int16_t> szGuildName{};  // UTF-16
};

/// Server: a guild has a new name.
struct NET_SIS_guild_change_name {
    int32_t dw_error{};
    int32_t dw_old_guild_id{};
    int32_t dw_new_guild_id{};
    FixedText<32> sz_new_name{};
};

/// Client: sets the guild's symbol text.
struct NET_SIC_guild_symbol {
    std::vector<int16_t> szSymbol{};  // UTF-16
};

/// Server: the guild's symbol text changed.
struct NET_SIS_guild_symbol_broad {
    int32_t dw_role_id{};
    std::vector<int16_t> szText{};  // UTF-16
};

/// Client: sets the guild's tenet.
struct NET_SIC_guild_tenet_change {
    std::vector<int16_t> szTenet{};  // UTF-16
};

/// Server: the guild's tenet changed.
struct NET_SIS_guild_tenet_change_broad {
    int32_t dw_role_id{};
    FixedText<32> szName{};          // name of the role that changed the tenet
    std::vector<int16_t> szTenet{};  // UTF-16
};

/// Client: raises the guild's level.
struct NET_SIC_upgrede_level {
    int32_t eType{};
};

/// Server: the guild's new level.
struct NET_SIS_guild_upgrade {
    int32_t eType{};
    uint8_t byNewLevel{};
};

/// Server: a member's contribution changed.
struct NET_SIS_guild_contribution {
    int32_t dw_role_id{};
    int32_t nContribution{};  // the amount that the member can still spend
    int32_t nTotalContribution{};
    bool bLogin{};
};

/// Client: disbands the guild.
struct NET_SIC_guild_dismiss {};

/// Server: the player's guild was disbanded.
struct NET_SIS_guild_dismiss {};

/// Server: a guild operation failed.
struct NET_SIS_guild_failed_disposal {
    int32_t dw_error_code{};
};

/// Client: sets the names and rules of the guild positions. The arrays are indexed by EGMP_ position.
struct NET_C2S_Change_Position_Info {
    FixedText<8> szPosName0{};
    FixedText<8> szPosName3{};
    FixedText<8> szPosName4{};
    FixedText<8> szPosName5{};
    FixedText<8> szPosName6{};
    std::array<int32_t, 7> nPosContribution{};
    std::array<int16_t, 7> nPosLevel{};  // index of a row in the RoleLevelUp table
    std::array<uint8_t, 7> byPosWareExchange{};
    std::array<uint8_t, 7> byPosSkillExchange{};
};

/// Server: the current names and rules of the guild positions.
struct NET_S2C_Change_Position_Info {
    int32_t nError{};
    FixedText<8> szPosName0{};
    FixedText<8> szPosName3{};
    FixedText<8> szPosName4{};
    FixedText<8> szPosName5{};
    FixedText<8> szPosName6{};
    std::array<int32_t, 7> nPosContribution{};
    std::array<int16_t, 7> nPosLevel{};
    std::array<uint8_t, 7> byPosWareExchange{};
    std::array<uint8_t, 7> byPosSkillExchange{};
};

/// Client: sets when members are expelled automatically.
struct NET_C2S_Change_Guild_Kick {
    int16_t nKickYear{};        // number of years in seclusion
    int16_t nKickPkValue{};     // 5 means above 5, -5 means below 5
    int16_t nKickKillMember{};  // number of guild members that the member has killed
    bool bAutoKick{};
};

/// Server: when members are now expelled automatically.
struct NET_S2C_Change_Guild_Kick {
    int32_t nError{};
    int16_t nKickYear{};
    int16_t nKickPkValue{};
    int16_t nKickKillMember{};
    bool bAutoKick{};
};

}  // namespace tyrsk::guild
