#pragma once

#include <cstdint>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// The monthly reward for a rank in the arena.
struct MonthReward {
    int32_t id = 0;  // rank, beginning with 1
    int32_t exp = 0;
    int32_t money = 0;
    int32_t bindMoney = 0;
    std::vector<int32_t> rewardId;   // items
    std::vector<int32_t> rewardNum;  // amount of each item

    static constexpr const char* CONFIG_FILES[] = {"MonthReward"};
    static KeyedTable<MonthReward>& configs();
    static const MonthReward* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
