#pragma once

#include <cstdint>
#include <string>

#include "gameConfigs/tables/RoleLevelUp.h"

namespace tyrsk {

/// The name of the level's realm, or "" when RoleLevelUp does not have the level.
inline std::string RealmName(int32_t level) {
    const auto* row = config::RoleLevelUp::Find(level);
    return row ? row->lvDes : std::string();
}

}  // namespace tyrsk
