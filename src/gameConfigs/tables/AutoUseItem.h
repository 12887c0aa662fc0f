#pragma once

#include <cstdint>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// Settings of one slot of the automatic item use.
struct AutoUseItem {
    int32_t id = 0;  // slot number, beginning with 1
    int32_t type = 0;
    /// Items for the emergency rules (rows 5 and 6). The first one that can be used is used. The other rows use the
    /// items that the player has chosen.
    std::vector<int32_t> items;
    std::vector<int32_t> items2;       // items to try when none of `items` can be used
    std::vector<int32_t> buffGroupId;  // no item is used during a buff of these groups, except by emergency rules
    float cd = 0;                      // minimum number of seconds between two uses

    static constexpr const char* CONFIG_FILES[] = {"AutoUseItem"};
    static KeyedTable<AutoUseItem>& configs();
    static const AutoUseItem* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
