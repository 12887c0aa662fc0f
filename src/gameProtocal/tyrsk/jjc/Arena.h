#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk::jjc {

/// One opponent in the arena, or one row of the ranking.
struct tagJJCTargetRoleInfo {
    int32_t dwRoleID{};
    FixedText<32> szRoleName{};
    uint8_t eClassType{};
    uint8_t bySex{};
    int16_t nLevel{};
    int16_t nWinnerCount{};  // number of wins in a row
    int32_t nRank{};
    int32_t n32Rating{};

    int32_t Identity() const { return dwRoleID; }
};

/// One fight in the player's arena log. An unused entry has no name.
struct tagJJCRecord {
    int32_t dwTargetRoleID{};
    FixedText<32> szRoleName{};
    uint8_t byTargetPowerCount{};
    bool bIsAttack{};  // whether the player was the challenger
    bool bWinLose{};   // true if the player's rank got worse
    int32_t nRank{};   // the player's rank after the fight, 0 if unchanged

    int32_t Identity() const { return dwTargetRoleID; }
};

/// Data about the player's challenges that only the server uses.
struct tagJJCBlob {
    std::array<int32_t, 3> nTargetRankList{};
    int32_t nLastPKTime{};
    int32_t nCDTime{};
};

/// The player's own arena data. Note the order: here n32Rating precedes nRank, in tagJJCTargetRoleInfo it follows.
struct tagJJCRoleInfo {
    int32_t dwRoleID{};
    FixedText<32> szRoleName{};
    uint8_t eClassType{};
    uint8_t bySex{};
    int16_t nLevel{};
    int16_t nWinnerCount{};  // number of wins in a row
    int16_t nPowerCount{};   // number of power-ups bought
    int32_t n32Rating{};
    int32_t nRank{};
    int32_t nHighestRank{};
    std::array<tagJJCRecord, 5> sRecord{};
    tagJJCBlob sBlob{};
};

/// Client: requests the player's arena data.
struct NET_C2G_REQUEST_JJC_INFO {};

/// Server: the player's arena data and current opponents.
struct NET_G2C_SEND_JJC_INFO {
    std::vector<tagJJCTargetRoleInfo> sInfo{};
    tagJJCRoleInfo sSelf{};
    int32_t nPKCount{};
    int32_t nCDTime{};  // seconds until the next challenge
};

/// Client: requests the arena's ranking.
struct NET_C2G_REQUEST_JJC_RANK {};

/// Server: the arena's ranking.
struct NET_G2C_SEND_JJC_RANK {
    std::vector<tagJJCTargetRoleInfo> sInfo{};
};

/// Client: challenges an opponent in the arena.
struct NET_C2G_REQUEST_JJC_PK {
    int32_t type{};
    int32_t dwTargetRoleID{};
    int32_t nRank{};  // the opponent's rank
};

/// Server: whether the challenge was accepted.
struct NET_G2C_REQUEST_JJC_PK_RESULT {
    int32_t dwResult{};
    int32_t type{};
};

/// Server: the result of a fight in the arena.
struct NET_G2C_SEND_JJC_WIN_REWARD_INFO {
    bool bWin{};
    int32_t nAddSilver{};
    int32_t nAddExp{};
    int32_t nAddDiamond{};
    int32_t nRank{};
    int32_t nChangeRank{};  // the number of ranks gained
};

/// Client: pays to end the waiting time and challenges an opponent.
struct NET_C2G_REQUEST_JJC_RESET_PK_CD {
    bool bUseYuanbao{};
    int32_t dwTargetRoleID{};
    int32_t nRank{};  // the opponent's rank
};

/// Server: the result of paying to end the waiting time.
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

/// Client: buys an additional challenge.
struct NET_C2G_REQUEST_JJC_ADD_PK_COUNT {};

/// Server: the result of buying an additional challenge.
struct NET_G2C_REQUEST_JJC_ADD_PK_COUNT_RESULT {
    int32_t dwResult{};
};

/// Client: pays to get other opponents.
struct NET_C2G_REQUEST_JJC_CHANGE_ENEMY {};

/// Server: the result of paying to get other opponents.
struct NET_G2C_REQUEST_JJC_CHANGE_ENEMY_RESULT {
    int32_t dwResult{};
};

}  // namespace tyrsk::jjc
