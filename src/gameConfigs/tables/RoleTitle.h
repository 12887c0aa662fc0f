#pragma once

#include <cstdint>
#include <string>

#include "gameConfigs/Table.h"

namespace config {

/// A title above the head of a role.
struct RoleTitle {
    int32_t id = 0;            // title id
    std::string dec;           // description
    std::string name;          // text above the head
    int32_t timeLimit = 0;     // hours after which the title expires; 0 or less for never
    std::string nameStr;       // name in the list of titles; blank: `name`
    int32_t posShow = 0;       // position above the head
    int32_t priorityShow = 0;  // if two titles have the same position, the one with the higher value is shown

    static constexpr const char* CONFIG_FILES[] = {"RoleTitle"};
    static KeyedTable<RoleTitle>& configs();
    static const RoleTitle* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
