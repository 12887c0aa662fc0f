#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk::lottery {

/// The state of one lottery pool.
struct LotterySync {
    int32_t dwFreeTime{};   // packed server date of the next free draw; 0 if it is available now
    int16_t nLotteryNum{};  // number of draws since the last guaranteed reward
};

/// Server: the states of all lottery pools.
struct S2C_InitLotterySync {
    std::vector<LotterySync> sData{};  // element i belongs to pool i + 1
};

/// Client: draws once from a lottery pool.
struct C2S_SelectLottery {
    int32_t nId{};
    bool bFree{};
};

/// Server: the result of a draw from a lottery pool.
struct S2C_SelectLottery {
    int32_t nError{};
    int32_t nId{};
    LotterySync sData{};
    int32_t dwItemId{};  // ItemTmpl id of the item won, 0 for none
    int32_t dwHeroId{};  // id of the disciple won, 0 for none
};

}  // namespace tyrsk::lottery
