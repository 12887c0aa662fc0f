#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// A spirit root grade.
struct RoleSpiritRoot {
    int32_t id = 0;      // grade id (the role's root value)
    std::string name;    // name (a format for the root description)
    int32_t expAdd = 0;  // experience bonus of the grade, value / 100
    int32_t spiritRootNum = 0;
    int32_t sensitivitySum = 0;
    std::vector<int32_t> spiritRootRange;
    int32_t qualificationValue = 0;
    std::string spiritRootName;  // name of a single root, listed with "、" between names
    std::string describe;
    int32_t costMerit = 0;  // merit cost of choosing the grade

    static constexpr const char* CONFIG_FILES[] = {"RoleSpiritRoot"};
    static KeyedTable<RoleSpiritRoot>& configs();
    static const RoleSpiritRoot* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
