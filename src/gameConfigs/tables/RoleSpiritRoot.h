#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// A grade of spirit roots.
struct RoleSpiritRoot {
    int32_t id = 0;      // grade, as in a role's `nRoot`
    std::string name;    // format of the name, with the elements as its argument
    int32_t expAdd = 0;  // bonus to cultivation, in hundredths of a per cent
    int32_t spiritRootNum = 0;
    int32_t sensitivitySum = 0;
    std::vector<int32_t> spiritRootRange;
    int32_t qualificationValue = 0;
    std::string spiritRootName;  // name in a guild's conditions for new members
    std::string describe;
    int32_t costMerit = 0;

    static constexpr const char* CONFIG_FILES[] = {"RoleSpiritRoot"};
    static KeyedTable<RoleSpiritRoot>& configs();
    static const RoleSpiritRoot* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
