#pragma once

#include <cstdint>

#include "gameConfigs/Table.h"

namespace config {

/// Lottery pools.
struct HeroExtract {
    int32_t id = 0;  // pool id
    int32_t freeTime = 0;
    int32_t costItem = 0;
    int32_t rewardId = 0;
    int32_t mustFrequency = 0;  // draws until the guaranteed big reward (remaining draws shown)
    int32_t mustRewardId = 0;

    static constexpr const char* CONFIG_FILES[] = {"HeroExtract"};
    static ListTable<HeroExtract>& configs();
};

}  // namespace config
