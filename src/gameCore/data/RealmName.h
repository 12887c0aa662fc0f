#pragma once

#include <cstdint>
#include <string>

#include "gameConfigs/tables/RoleLevelUp.h"

namespace tyrsk {

/// Empty for a level that the table lacks.
inline std::string RealmName(int32_t level) {
    const auto* row = config::RoleLevelUp::Find(level);
    return row ? row->lvDes : std::string();
}

}  // namespace tyrsk
