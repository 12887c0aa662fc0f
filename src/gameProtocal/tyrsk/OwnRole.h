#pragma once

#include "gameProtocal/Wire.h"
#include "gameProtocal/tyrsk/Avatar.h"
#include "gameProtocal/tyrsk/RoleRecords.h"

namespace tyrsk {

/// Client: requests one part of the player's data at the start of the game.
struct NET_SIC_get_role_init_state {
    static constexpr int32_t ERIT_Att = 0;
    static constexpr int32_t ERIT_Skill = 1;
    static constexpr int32_t ERIT_Item = 2;
    static constexpr int32_t ERIT_ClientConfig = 3;
    static constexpr int32_t ERIT_FrindAndEnemy = 4;
    static constexpr int32_t ERIT_CompleteQuest = 5;
    static constexpr int32_t ERIT_IncompleteQuest = 6;
    static constexpr int32_t ERIT_Money = 7;
    static constexpr int32_t ERIT_Reputation = 8;
    static constexpr int32_t ERIT_Guild = 9;
    static constexpr int32_t ERIT_MasterPrentice = 10;
    static constexpr int32_t ERIT_paimai = 11;
    static constexpr int32_t ERIT_bank = 12;
    static constexpr int32_t ERIT_Other = 13;
    static constexpr int32_t ERIT_Pet_Sns_info = 14;
    static constexpr int32_t ERIT_Achievement = 15;
    static constexpr int32_t ERIT_EnterGame = 16;
    static constexpr int32_t ERIT_RepetEnterGame = 17;
    static constexpr int32_t ERIT_OpenServerAct = 18;
    static constexpr int32_t ERIT_Hero = 19;
    static constexpr int32_t ERIT_Brother = 20;
    static constexpr int32_t ERIT_Friend = 21;
    static constexpr int32_t ERIT_Force = 22;

    int32_t eType{};  // an ERIT_ value
};

/// Server: the leader's equipment, states, guild and titles, and the player's VIP level.
struct NET_SIS_get_role_init_state_att {
    static constexpr int32_t ERolePK_Peace = 0;
    static constexpr int32_t ERolePK_Guild = 1;
    static constexpr int32_t ERolePK_All = 2;
    static constexpr int32_t ERolePK_Team = 3;
    static constexpr int32_t ERolePK_Justice = 4;

    tagAvatarEquip AvatarEquip{};
    tagDisplaySet DisplaySet{};
    uint8_t byRebirthLv{};
    int32_t nVIPPoint{};
    int64_t n64RoleState{};  // ERS_ bits
    int32_t dwRoleStateEx{};
    int32_t ePKState{};  // an ERolePK_ value
    int32_t iPKValue{};
    int32_t dwGuildID{};  // 0 or -1 for none
    uint8_t eGuildPos{};
    int32_t u16ActTitleID0{};
    int32_t u16ActTitleID1{};
    int32_t u16ActTitleID2{};
    int32_t eClassType{};
    int32_t nKillNum{};
    int32_t n_total_recharge{};
    int32_t n32CurExploits{};
    int32_t nVIPLevel{};
    int32_t nVipExp{};
    int32_t n_sign_level{};
    int32_t nMeiLi{};
    int32_t dwRedZuiFlag{};
    int32_t nGongFaBenison{};
    int32_t nWorldLevel{};
    uint8_t byFreeBuyBuff{};
    int32_t normal_relive{};
    int32_t perfect_relive{};
    int32_t n_decompose_exp_num{};
    int16_t n16DownloadRewardId{};
    uint8_t m_byCommentReward{};
    int32_t dwCreateTime{};
    uint8_t byGuildFirstJoin{};
    int32_t dwFuBenFreeBuyBuff{};
    int32_t nLoginTimes{};
    tagAvatarFashion sFashionShow{};
    int32_t dwWorldId{};
    int32_t dwTeamId{};  // 0 or -1 for none
    int32_t nBrotherhood{};
    int32_t nBrotherFriendship{};
    uint8_t byBrotherPos{};  // rank among the sworn brothers, 0 for the eldest
    int64_t n64Phone{};      // the linked phone number, 0 for none
    int32_t nGameTime{};     // packed server date at which the play time ends
    int32_t nMerit{};
    BaseRoleSync baseRole{};
};

/// Server: the complete new data of a role.
struct S2C_UpdateBaseRoleSync {
    BaseRoleSync data{};
};

/// Server: a role's cultivation (experience) changed.
struct NET_SIS_change_role_exp {
    int64_t nExp{};  // the cultivation in the current level
    int64_t nChange{};
    int32_t nSpecial{};  // the cause, an ECT_ value
    int32_t dwHeroId{};
};

/// Server: a role's level changed.
struct NET_SIS_change_role_level {
    int32_t dw_role_id{};
    int16_t nLevel{};
    uint8_t byRebirthLv{};
    int32_t nCurExp{};
    int16_t nOldLevel{};
};

/// Server: one attribute of a family member changed.
struct NET_SIS_single_role_att_change {
    int32_t dw_role_id{};
    int32_t eType{};  // an ActorAttrType
    int32_t nValue{};
};

/// Server: several attributes of a family member changed.
struct NET_SIS_mutiple_role_att_change {
    int32_t dw_role_id{};
    std::vector<tagRoleAttValue> value{};
};

/// Server: a role's equipment rating changed.
struct NET_SIS_Team_Equip_Info {
    int32_t dwRoleID{};
    int32_t n32Rating{};
};

/// Server: all daily counters of 8 bits.
struct NET_SIS_role_day_clear_two {
    std::array<uint8_t, 100> byDayClear{};
};

/// Server: one daily counter of 8 bits changed.
struct NET_SIS_role_day_clear_two_data {
    uint8_t byType{};  // index of the counter
    uint8_t bydata{};
};

/// Server: all daily counters of 32 bits.
struct NET_S2C_all_role_day_clear_three_data {
    std::array<int32_t, 10> dwDayClearThree{};
};

/// Server: one daily counter of 32 bits changed.
struct NET_S2C_role_day_clear_three_data {
    uint8_t byType{};  // index of the counter
    int32_t dwValue{};
};

}  // namespace tyrsk
