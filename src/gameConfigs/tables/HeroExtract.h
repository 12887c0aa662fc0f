#pragma once

#include <cstdint>

#include "gameConfigs/Table.h"

namespace config {

/// A lottery.
struct HeroExtract {
    int32_t id = 0;  // id of the lottery
    int32_t freeTime = 0;
    int32_t costItem = 0;
    int32_t rewardId = 0;
    int32_t mustFrequency = 0;  // number of draws after which the main reward is guaranteed
    int32_t mustRewardId = 0;

    static constexpr const char* CONFIG_FILES[] = {"HeroExtract"};
    static ListTable<HeroExtract>& configs();
};

}  // namespace config
