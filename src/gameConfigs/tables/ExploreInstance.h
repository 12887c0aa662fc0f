#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// An exploration level.
struct ExploreInstance {
    int32_t id = 0;                     // level id
    std::string name;                   // level name
    std::vector<int32_t> icon;          // reward icons
    std::vector<std::string> iconName;  // reward names (paired with icon)
    int32_t needLv = 0;                 // role level needed (its realm name shown)
    std::vector<int32_t> triggerEvent;  // events of the rewards (paired with icon)

    static constexpr const char* CONFIG_FILES[] = {"ExploreInstance"};
    static KeyedTable<ExploreInstance>& configs();
    static const ExploreInstance* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
