#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk::guild {

/// The relation of one guild to the player's guild.
struct sGuildDiplomacy {
    int32_t dwGuildId{};
    uint8_t byDiplomacy{};  // an EGDS_ state
};

/// One entry of the guild's diplomatic history.
struct sGuildDiplomacyInfo {
    int32_t dwTime{};
    int32_t dwSrcGuild{};
    int32_t dwDestGuild{};
    uint8_t byInfoState{};
};

/// Client: declares war on a guild.
struct NET_SIC_guild_declare_war {
    int32_t dwGuildID{};
};

/// Server: the result of declaring war.
struct NET_SIS_guild_declare_war {
    int32_t dwGuildID{};
    int32_t dwError{};
};

/// Server: a war between two guilds starts or ends.
struct NET_SIS_send_guild_declare_war_sync {
    int32_t dwDeclareID{};
    int32_t dwBeDeclareID{};
    int32_t dwTime{};  // packed server date at which the war starts
    bool isStart{};
};

/// Server: another guild has declared war on the player's guild.
struct NET_SIS_guild_bedeclare_war {
    int32_t dwGuildID{};
    uint8_t dwLevel{};
    FixedText<32> szGuildName{};
    FixedText<32> szLeaderName{};
};

/// Server: the number of kills in a war.
struct NET_SIS_guild_declare_war_killnum {
    int32_t dwKillNumSelf{};
    int32_t dwKillNumEnemy{};
    uint8_t dwIsEnd{};
    FixedText<32> szGuildName{};  // name of the enemy guild
};

/// Client: proposes a league to a guild, or cancels one.
struct NET_SIC_invite_league {
    int32_t dwLeagueGuildID{};
    bool bLeague{};  // false withdraws the proposal or ends the league
};

/// Server: a guild proposed or cancelled a league.
struct NET_SIS_invite_league {
    int32_t dwGuildID{};        // the guild that proposes
    int32_t dwLeagueGuildID{};  // the other guild
    bool bLeague{};
    int32_t dwError{};
};

/// Client: accepts or refuses a proposed league.
struct NET_SIC_invite_league_result {
    int32_t dwInviteGuildID{};
    bool bAgree{};
};

/// Server: a proposed league was accepted or refused.
struct NET_SIS_invite_league_result {
    int32_t dwInviteGuildID{};
    int32_t dwResGuildID{};  // the guild that replied
    bool bAgree{};
    int32_t dwError{};
};

/// Server: like NET_SIS_invite_league_result, but without an error code.
struct NET_SIS_send_invite_league_result {
    int32_t dwInviteGuildID{};
    int32_t dwResGuildID{};
    int32_t bAgree{};
};

/// Client: ends a league.
struct NET_SIC_relieve_league {
    int32_t dwGuildID{};
};

/// Server: a league has ended.
struct NET_SIS_relieve_league {
    int32_t dwGuildID{};  // the guild that ended it
    int32_t dwBeRelieveID{};
    int32_t dwError{};
};

/// Client: withdraws a proposed league.
struct NET_SIC_cancel_invite_league {
    int32_t dwLeagueGuildID{};
};

/// Server: the result of withdrawing a proposed league.
struct NET_SIS_cancel_invite_league {
    int32_t dwLeagueGuildID{};
    int32_t dwError{};
};

/// Client: requests the relations of all guilds to the player's guild.
struct NET_SIC_gain_all_guild_diplomacy {};

/// Server: the relations of all guilds to the player's guild.
struct NET_SIS_gain_all_guild_diplomacy {
    uint8_t b_Init{};
    int32_t dwLeagueGuildID{};
    int32_t dwApplyLeagueID{};
    std::vector<sGuildDiplomacy> guildInfo{};
};

/// Client: requests the guild's diplomatic history.
struct NET_SIC_gain_all_diplomacy_info {};

/// Server: the guild's diplomatic history, in one or more messages.
struct NET_SIS_gain_all_diplomacy_info {
    uint8_t b_Init{};  // 0 or 1: replace the list, other values: append to it
    std::vector<sGuildDiplomacyInfo> guildInfo{};
};

}  // namespace tyrsk::guild
