#pragma once

#include <cstdint>
#include <string>

#include "gameConfigs/Table.h"

namespace config {

/// A title.
struct RoleTitle {
    int32_t id = 0;            // title id
    std::string dec;           // description line
    std::string name;          // title text shown over the head
    int32_t timeLimit = 0;     // 0 or less: permanent; otherwise time-limited
    std::string nameStr;       // name shown in the title list; name when blank
    int32_t posShow = 0;       // position of the title over the head
    int32_t priorityShow = 0;  // of two titles for one position the higher value is shown

    static constexpr const char* CONFIG_FILES[] = {"RoleTitle"};
    static KeyedTable<RoleTitle>& configs();
    static const RoleTitle* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
