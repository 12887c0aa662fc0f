#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// The stock of a guild's warehouse. Loaded only by the hot-fix module.
struct guildstorehouse {
    int32_t id = 0;
    std::vector<std::string> commodityNum1;
    std::vector<std::string> commodityNum2;
    std::vector<std::string> commodityNum3;
    std::vector<std::string> commodityNum4;
    std::vector<std::string> commodityNum5;
    int32_t gridnum = 0;
    int32_t refreshtime = 0;

    static constexpr const char* CONFIG_FILES[] = {"guildstorehouse"};
    static KeyedTable<guildstorehouse>& configs();
    static const guildstorehouse* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
