#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk::quest {

/// One offer of the bounty board.
struct RewardQuestData {
    int16_t questId{};
    int16_t completeNum{};  // portions already taken
    int16_t needNum{};      // portions in all

    int16_t Identity() const { return questId; }
};

/// Client: asks for the bounty board.
struct NET_SIC_Update_Reward_Quest_List {
    int16_t type{};
};

/// Server: the bounty board.
struct NET_SIS_Update_Reward_Quest_List {
    int32_t restTime{};  // seconds until it changes
    std::vector<RewardQuestData> data{};
};

/// Client: takes an offer of the board.
struct NET_SIC_Accept_Reward_Quest {
    int16_t questId{};
};

/// Server: the result of taking an offer.
struct NET_SIS_Accept_Reward_Quest {
    int16_t questId{};
    int32_t dwError{};
    int32_t nValue{};
};

/// Client: hands the current bounty in.
struct NET_SIC_Complete_Reward_Quest {
    int16_t questId{};
    int64_t n64ItemId{};
};

/// Server: the result of handing a bounty in.
struct NET_SIS_Complete_Reward_Quest {
    int16_t questId{};
    int32_t dwError{};
};

/// Client: gives the current bounty up.
struct NET_SIC_Abandon_Reward_Quest {
    int16_t questId{};
};

/// Server: the result of giving a bounty up.
struct NET_SIS_Abandon_Reward_Quest {
    int16_t questId{};
    int32_t dwError{};
};

}  // namespace tyrsk::quest
