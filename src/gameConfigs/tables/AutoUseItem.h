#pragma once

#include <cstdint>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// Automatic use slots of the player and the pet.
struct AutoUseItem {
    int32_t id = 0;  // slot number (slot index + 1)
    int32_t type = 0;
    /// Item template ids tried first, in order; the first one in the bag whose level the role has is used.
    std::vector<int32_t> items;
    std::vector<int32_t> items2;       // item template ids tried when none of items can be used
    std::vector<int32_t> buffGroupId;  // no automatic use while the role has a buff of one of these groups
    float cd = 0;                      // seconds between two automatic uses of the slot

    static constexpr const char* CONFIG_FILES[] = {"AutoUseItem"};
    static KeyedTable<AutoUseItem>& configs();
    static const AutoUseItem* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
