/// Codes of guilds, chat, friends and quests. "gameConfigs/Constants.h" has the names that the player sees for such
/// codes.
#pragma once

#include <cstdint>

namespace tyrsk::Constants {

/// The price of founding a guild: an item, or an amount of jade.
inline constexpr int32_t CreateGuildItem = 1003023;
inline constexpr int32_t CreateGuildYuanbao = 5000;

/// Durations of guild wars and alliances, in seconds.
inline constexpr int32_t GuildWarTime = 7200;
inline constexpr int32_t GuildLeagueTime = 3600;

/// Relations between two guilds.
inline constexpr uint8_t EGDS_neutral = 0;
inline constexpr uint8_t EGDS_league = 1;
inline constexpr uint8_t EGDS_apply = 2;
inline constexpr uint8_t EGDS_request = 3;
inline constexpr uint8_t EGDS_war = 4;

/// Positions in a guild. BangZhong is a member, BangZhu the leader and FuBangZhu the deputy.
inline constexpr int32_t EGMP_BangZhong = 0;
inline constexpr int32_t EGMP_BangZhu = 1;
inline constexpr int32_t EGMP_FuBangZhu = 2;
inline constexpr int32_t EGMP_OFFICER_1 = 3;
inline constexpr int32_t EGMP_OFFICER_2 = 4;
inline constexpr int32_t EGMP_OFFICER_3 = 5;
inline constexpr int32_t EGMP_OFFICER_End = 5;
inline constexpr int32_t EGMP_EliteMember = 6;
inline constexpr int32_t EGMP_End = 7;

/// Chat channels. ESCC_NUM is the number of channels.
inline constexpr uint8_t ESCC_Common = 0;
inline constexpr uint8_t ESCC_Secret = 1;
inline constexpr uint8_t ESCC_Team = 2;
inline constexpr uint8_t ESCC_Guild = 3;
inline constexpr uint8_t ESCC_Map = 4;
inline constexpr uint8_t ESCC_World = 5;
inline constexpr uint8_t ESCC_Qianli = 6;
inline constexpr uint8_t ESCC_Affiche = 7;
inline constexpr uint8_t ESCC_System = 8;
inline constexpr uint8_t ESCC_Person = 9;
inline constexpr uint8_t ESCC_NUM = 10;

/// Maximum lengths of the lists of friends, blocked players and enemies.
inline constexpr int32_t MAX_FRIENDNUM = 50;
inline constexpr int32_t MAX_BLACKLIST = 20;
inline constexpr int32_t MAX_ENEMYNUM = 20;

/// Quest types.
inline constexpr uint8_t EQT_Reward = 13;
inline constexpr uint8_t EQT_SceneReward = 99;

/// Quest states.
inline constexpr uint8_t kQuestState_canAccept = 0;
inline constexpr uint8_t kQuestState_progressing = 1;
inline constexpr uint8_t kQuestState_canFinish = 2;
inline constexpr uint8_t kQuestState_accept_level_close = 3;
inline constexpr uint8_t kQuestState_accept_level_too_high = 4;
inline constexpr uint8_t kQuestState_accept_premise_quest = 5;
inline constexpr uint8_t kQuestState_accept_player_level_too_high = 6;
inline constexpr uint8_t kQuestState_completed = 10;

}  // namespace tyrsk::Constants
