#pragma once

#include <cstdint>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// One guild level.
struct GuildTmpl {
    int32_t id = 0;                            // guild level
    int32_t guildPersonnel = 0;                // member limit
    int32_t needMoney = 0;                     // money needed for the next level
    std::vector<int32_t> positionLimitPeople;  // number of members allowed per guild position
    int32_t guild_storehouse = 0;              // guild warehouse capacity shown

    static constexpr const char* CONFIG_FILES[] = {"GuildTmpl"};
    static KeyedTable<GuildTmpl>& configs();
    static const GuildTmpl* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
