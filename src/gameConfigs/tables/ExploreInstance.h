#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// A level of the exploration map.
struct ExploreInstance {
    int32_t id = 0;                     // level id
    std::string name;                   // level name
    std::vector<int32_t> icon;          // icons of the rewards
    std::vector<std::string> iconName;  // name of each reward
    int32_t needLv = 0;                 // minimum level of the player
    std::vector<int32_t> triggerEvent;  // TravelEvent id of each reward

    static constexpr const char* CONFIG_FILES[] = {"ExploreInstance"};
    static KeyedTable<ExploreInstance>& configs();
    static const ExploreInstance* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
