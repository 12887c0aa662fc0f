#pragma once

#include <cstdint>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// What one attribute point changes.
struct RoleAttChange {
    int32_t id = 0;                  // the attribute that gets the point
    std::vector<int32_t> attTypes;   // the attributes that change
    std::vector<int32_t> attValues;  // the change of each of them
    std::vector<int32_t> petCoefficient;

    static constexpr const char* CONFIG_FILES[] = {"RoleAttChange"};
    static KeyedTable<RoleAttChange>& configs();
    static const RoleAttChange* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
