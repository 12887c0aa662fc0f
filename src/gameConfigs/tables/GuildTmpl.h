#pragma once

#include <cstdint>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// One guild level.
struct GuildTmpl {
    int32_t id = 0;                            // guild level
    int32_t guildPersonnel = 0;                // maximum number of members
    int32_t needMoney = 0;                     // price of the next level
    std::vector<int32_t> positionLimitPeople;  // maximum number of members in each position (EGMP_ codes)
    int32_t guild_storehouse = 0;              // number of slots of the warehouse

    static constexpr const char* CONFIG_FILES[] = {"GuildTmpl"};
    static KeyedTable<GuildTmpl>& configs();
    static const GuildTmpl* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
