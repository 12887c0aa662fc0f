#pragma once

#include "gameProtocal/Wire.h"
#include "gameProtocal/tyrsk/guild/GuildRecords.h"

namespace tyrsk::guild {

/// Client: asks for the list of guilds.
struct NET_SIC_get_all_guild_info {
    bool bSBKList{};
};

/// Server: the list of guilds, whole or in pieces.
struct NET_SIS_get_all_guild_info {
    uint8_t b_Init{};  // non-zero starts the list afresh
    std::vector<tagGuildWarInfo> s_guildInfo{};
};

/// Client: asks for a guild's tenet.
struct NET_SIC_get_guild_tenet {
    int32_t dwGuildID{};
};

/// Server: a guild's tenet.
struct NET_SIS_get_guild_tenet {
    std::vector<int16_t> szGuildTenet{};  // UTF-16
};

/// Server: the player's guild, on request or on entering one.
struct NET_SIS_get_role_init_state_guild {
    tagGuildBase sGuildBase{};
    tagGuildMember sGuildMember{};
    std::vector<int16_t> szGuildTenet{};   // UTF-16; empty keeps the text held
    std::vector<int16_t> szGuildSymbol{};  // likewise
};

/// Client: asks for the guild's description again.
struct NET_SIC_synchronize_guild_info {};

/// Server: the guild's description.
struct NET_SIS_synchronize_guild_info {
    tagGuildBase sGuildInfo{};
};

/// Client: founds a guild.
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
    FixedText<32> szName{};          // of the role that changed it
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
    int32_t nContribution{};  // left to spend
    int32_t nTotalContribution{};
    bool bLogin{};
};

/// Client: dissolves the guild.
struct NET_SIC_guild_dismiss {};

/// Server: the player's guild is dissolved.
struct NET_SIS_guild_dismiss {};

/// Server: a guild operation was refused.
struct NET_SIS_guild_failed_disposal {
    int32_t dw_error_code{};
};

/// Client: sets the names and rules of the positions; the arrays are indexed by EGMP_ position.
struct NET_C2S_Change_Position_Info {
    FixedText<8> szPosName0{};
    FixedText<8> szPosName3{};
    FixedText<8> szPosName4{};
    FixedText<8> szPosName5{};
    FixedText<8> szPosName6{};
    std::array<int32_t, 7> nPosContribution{};
    std::array<int16_t, 7> nPosLevel{};  // index into RoleLevelUp in table order
    std::array<uint8_t, 7> byPosWareExchange{};
    std::array<uint8_t, 7> byPosSkillExchange{};
};

/// Server: the names and rules of the positions now in force.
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

/// Client: sets the rules of automatic expulsion.
struct NET_C2S_Change_Guild_Kick {
    int16_t nKickYear{};        // years of seclusion
    int16_t nKickPkValue{};     // the sign chooses the comparison
    int16_t nKickKillMember{};  // fellow members killed
    bool bAutoKick{};
};

/// Server: the rules of automatic expulsion now in force.
struct NET_S2C_Change_Guild_Kick {
    int32_t nError{};
    int16_t nKickYear{};
    int16_t nKickPkValue{};
    int16_t nKickKillMember{};
    bool bAutoKick{};
};

}  // namespace tyrsk::guild
