#pragma once

#include <cstdint>

#include "gameConfigs/Table.h"

namespace config {

/// A level of pets.
struct HeroLv {
    int32_t id = 0;   // pet level
    int64_t exp = 0;  // experience for the next level

    static constexpr const char* CONFIG_FILES[] = {"HeroLv"};
    static KeyedTable<HeroLv>& configs();
    static const HeroLv* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
