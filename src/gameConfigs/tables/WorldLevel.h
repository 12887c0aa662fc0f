#pragma once

#include <cstdint>

#include "gameConfigs/Table.h"

namespace config {

/// Faster cultivation for players below the world's level.
struct WorldLevel {
    int32_t id = 0;  // level of the player
    /// Speed of cultivation in per cent while the world's level is higher than the player's.
    int32_t upExp = 0;

    static constexpr const char* CONFIG_FILES[] = {"WorldLevel"};
    static KeyedTable<WorldLevel>& configs();
    static const WorldLevel* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
