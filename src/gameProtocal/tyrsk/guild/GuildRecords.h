#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk::guild {

/// The data of the player's guild. The nApply fields are the conditions for joining; NET_SIC_Modify_ApplyLevel explains
/// their values.
struct tagGuildBase {
    int32_t dwID{};  // 0 or -1 for no guild
    int32_t dwFounderNameID{};
    int32_t dwLeaderRoleID{};  // in a system guild, a MonsterTmpl id
    std::array<int32_t, 10> dwEnemyID{};
    int32_t dwLeagueID{};                   // the allied guild
    int32_t dwApplyLeagueID{};              // the guild in a proposed league
    std::array<int32_t, 5> dwWarGuildID{};  // the enemies in current wars; 0 or -1 for an empty entry
    std::array<int32_t, 5> dwWarTime{};     // packed server date at which each war began
    std::array<int32_t, 5> dwWarKillNum{};
    int16_t n16MemberNum{};  // does not count the leader of a system guild
    int16_t n16Rank{};
    uint8_t byLevel{};
    uint8_t nAutoAgree{};
    int16_t nApplyLevel{};
    int16_t nApplyRoot{};
    int16_t nApplyRootType{};
    int16_t nApplyWuXin{};
    int16_t nApplyAttType{};
    int32_t nApplyAttValue{};
    int16_t nApplyPkValue{};
    uint8_t byApplySex{};
    int32_t nFund{};
    int32_t nCompetitiveMoney{};
    int32_t nExperience{};
    int32_t n_attack_SBK{};
    bool bSignUpAttact{};
    bool b_hasOpenServerReceive{};
    bool b_changeName{};
    bool bFirstCross{};
    bool bAutoDel{};  // items in the warehouse are destroyed automatically
    bool bSystem{};   // a system guild, whose leader is an NPC
    bool bAutoKick{};
    uint8_t byManualModify{};
    uint8_t byType{};
    int32_t dwCreateTime{};
    int32_t dwMianzhanTime{};
    int32_t dwJujueTime{};
    int32_t dwUnLeagueBeginTime{};  // packed server date
    int32_t dwCompetitiveTime{};
    FixedText<8> szPosName0{};
    FixedText<8> szPosName3{};
    FixedText<8> szPosName4{};
    FixedText<8> szPosName5{};
    FixedText<8> szPosName6{};
    std::array<int32_t, 7> nPosContribution{};  // this array and the next three are indexed by EGMP_ position
    std::array<int16_t, 7> nPosLevel{};
    std::array<uint8_t, 7> byPosWareExchange{};
    std::array<uint8_t, 7> byPosSkillExchange{};
    int32_t nCrossHideScore{};
    int32_t nGuildMissionNum{};
    uint8_t nGuildMissionIndex{};
    uint8_t nGuildComnTaskIndex{};
    int32_t nGuildComnTaskNum{};
    uint8_t nGuildRataTaskIndex{};
    int32_t nGuildRataTaskNum{};
    int32_t nSysTaskIssueTimes{};
    int16_t n16KickNum{};
    int16_t n16WareBuylv{};
    int16_t nKickYear{};  // this field and the next two: when members are expelled automatically
    int16_t nKickPkValue{};
    int16_t nKickKillMember{};
};

/// The player's data as a member of the guild.
struct tagGuildMember {
    int32_t dw_role_id{};
    int32_t eGuildPos{};  // an EGMP_ position
    int32_t nTotalContribution{};
    int32_t nContribution{};  // the amount that the player can still spend
    int32_t nExploit{};
    int32_t nSalary{};
    bool bUseGuildWare{};
    bool bBallot{};
    bool bWar{};
    uint8_t bBlessing{};
    int32_t nDKP{};
    int32_t dwJoinTime{};
    int32_t nTotalFund{};
    int32_t justice{};
    int32_t nTotalIssueNum{};
    int32_t nTodayIssueNum{};
    uint8_t nIssueQuestIndex{};
    int16_t n16IssueQuestNum{};
    int16_t nKillMember{};
    int32_t dwDirtyFlag{};
};

/// One row of the member list.
struct tagGuildMemInfo {
    int32_t dw_role_id{};
    uint8_t n8GuildPos{};  // an EGMP_ position
    uint8_t byLevel{};
    uint8_t bySex{};
    int32_t nCurContrib{};
    int32_t dwTimeLastLogout{};  // packed server date, 0 while online

    int32_t Identity() const { return dw_role_id; }
};

/// One row of the list of guilds. NET_SIC_Modify_ApplyLevel explains the values of the nApply fields.
struct tagGuildWarInfo {
    int32_t dwGuildID{};
    int32_t dwLearderId{};  // in a system guild, a MonsterTmpl id
    uint8_t byLevel{};
    int16_t nMemberNumber{};  // does not count the leader of a system guild
    int16_t nApplyLevel{};
    int16_t nApplyRoot{};
    int16_t nApplyRootType{};
    int16_t nApplyWuXin{};
    int16_t nApplyAttType{};
    int32_t nApplyAttValue{};
    int16_t nApplyPkValue{};
    uint8_t byApplySex{};
    int32_t nRank{};
    bool IsRequest{};  // the player has applied to this guild
    bool bSystem{};
    uint8_t byDiplomacy{};  // relation to the player's guild, an EGDS_ state
    uint8_t byType{};
    std::vector<int16_t> szGuildSymbol{};  // UTF-16
};

/// One role that has applied to the player's guild.
struct tag_guild_recruit_info {
    int32_t dw_role_id{};
    int16_t n_level{};
    uint8_t e_class{};
    bool b_line{};  // whether the role is online
    int16_t nPkValue{};
    int16_t nWuXin{};                    // comprehension
    std::array<uint8_t, 5> nRootAttr{};  // element of each spirit root, 0 for none

    int32_t Identity() const { return dw_role_id; }
};

}  // namespace tyrsk::guild
