#pragma once

#include <cstdint>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// Effect of one point put into a base attribute.
struct RoleAttChange {
    int32_t id = 0;                  // base attribute type
    std::vector<int32_t> attTypes;   // attributes changed by a point
    std::vector<int32_t> attValues;  // change of each of them per point (paired with attTypes)
    std::vector<int32_t> petCoefficient;

    static constexpr const char* CONFIG_FILES[] = {"RoleAttChange"};
    static KeyedTable<RoleAttChange>& configs();
    static const RoleAttChange* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
