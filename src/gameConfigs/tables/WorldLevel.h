#pragma once

#include <cstdint>

#include "gameConfigs/Table.h"

namespace config {

/// Experience bonus while the world level is above the role's level.
struct WorldLevel {
    int32_t id = 0;  // role level
    /// Experience ratio in percent shown for that level while the world level is above it (100 otherwise).
    int32_t upExp = 0;

    static constexpr const char* CONFIG_FILES[] = {"WorldLevel"};
    static KeyedTable<WorldLevel>& configs();
    static const WorldLevel* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
