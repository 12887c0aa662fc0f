#pragma once

#include <cstdint>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// Monthly reward of an arena rank.
struct MonthReward {
    int32_t id = 0;  // rank (list index + 1)
    int32_t exp = 0;
    int32_t money = 0;
    int32_t bindMoney = 0;
    std::vector<int32_t> rewardId;   // reward item templates, one per reward slot
    std::vector<int32_t> rewardNum;  // reward counts (paired with rewardId)

    static constexpr const char* CONFIG_FILES[] = {"MonthReward"};
    static KeyedTable<MonthReward>& configs();
    static const MonthReward* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
