#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk::jjc {

/// One opponent, or one row of the rank list.
struct tagJJCTargetRoleInfo {
    int32_t dwRoleID{};
    FixedText<32> szRoleName{};
    uint8_t eClassType{};
    uint8_t bySex{};
    int16_t nLevel{};
    int16_t nWinnerCount{};  // winning streak
    int32_t nRank{};
    int32_t n32Rating{};

    int32_t Identity() const { return dwRoleID; }
};

/// One entry of the player's challenge log; an unused one has no name.
struct tagJJCRecord {
    int32_t dwTargetRoleID{};
    FixedText<32> szRoleName{};
    uint8_t byTargetPowerCount{};
    bool bIsAttack{};  // the player was the challenger
    bool bWinLose{};   // true: the player's rank fell
    int32_t nRank{};   // after the fight; 0 when unchanged

    int32_t Identity() const { return dwTargetRoleID; }
};

/// The server's own bookkeeping of the player's challenges.
struct tagJJCBlob {
    std::array<int32_t, 3> nTargetRankList{};
    int32_t nLastPKTime{};
    int32_t nCDTime{};
};

/// The player's own arena entry. Rating and rank stand the other way round than in tagJJCTargetRoleInfo.
struct tagJJCRoleInfo {
    int32_t dwRoleID{};
    FixedText<32> szRoleName{};
    uint8_t eClassType{};
    uint8_t bySex{};
    int16_t nLevel{};
    int16_t nWinnerCount{};  // winning streak
    int16_t nPowerCount{};   // power-ups taken
    int32_t n32Rating{};
    int32_t nRank{};
    int32_t nHighestRank{};
    std::array<tagJJCRecord, 5> sRecord{};
    tagJJCBlob sBlob{};
};

/// Client: asks for the player's arena state.
struct NET_C2G_REQUEST_JJC_INFO {};

/// Server: the player's arena state and current opponents.
struct NET_G2C_SEND_JJC_INFO {
    std::vector<tagJJCTargetRoleInfo> sInfo{};
    tagJJCRoleInfo sSelf{};
    int32_t nPKCount{};
    int32_t nCDTime{};  // seconds until the next challenge
};

/// Client: asks for the rank list.
struct NET_C2G_REQUEST_JJC_RANK {};

/// Server: the rank list.
struct NET_G2C_SEND_JJC_RANK {
    std::vector<tagJJCTargetRoleInfo> sInfo{};
};

/// Client: challenges an opponent.
struct NET_C2G_REQUEST_JJC_PK {
    int32_t type{};
    int32_t dwTargetRoleID{};
    int32_t nRank{};  // the opponent's
};

/// Server: whether the challenge was accepted.
struct NET_G2C_REQUEST_JJC_PK_RESULT {
    int32_t dwResult{};
    int32_t type{};
};

/// Server: the outcome of a challenge.
struct NET_G2C_SEND_JJC_WIN_REWARD_INFO {
    bool bWin{};
    int32_t nAddSilver{};
    int32_t nAddExp{};
    int32_t nAddDiamond{};
    int32_t nRank{};
    int32_t nChangeRank{};  // places gained
};

/// Client: pays to end the cooldown and challenge an opponent.
struct NET_C2G_REQUEST_JJC_RESET_PK_CD {
    bool bUseYuanbao{};
    int32_t dwTargetRoleID{};
    int32_t nRank{};  // the opponent's
};

/// Server: the result of paying to end the cooldown.
struct NET_G2C_REQUEST_JJC_RESET_PK_CD_RESULT {
    int32_t dwResult{};
};

/// Client: buys a power-up.
struct NET_C2G_REQUEST_JJC_POWER_UP {};

/// Server: the result of buying a power-up.
struct NET_G2C_REQUEST_JJC_POWER_UP_RESULT {
    int32_t dwResult{};
    int16_t nPowerCount{};
};

/// Client: buys another challenge.
struct NET_C2G_REQUEST_JJC_ADD_PK_COUNT {};

/// Server: the result of buying a challenge.
struct NET_G2C_REQUEST_JJC_ADD_PK_COUNT_RESULT {
    int32_t dwResult{};
};

/// Client: pays for other opponents.
struct NET_C2G_REQUEST_JJC_CHANGE_ENEMY {};

/// Server: the result of paying for other opponents.
struct NET_G2C_REQUEST_JJC_CHANGE_ENEMY_RESULT {
    int32_t dwResult{};
};

}  // namespace tyrsk::jjc
