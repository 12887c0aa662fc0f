#pragma once

#include <cstdint>
#include <string>

#include "gameConfigs/Table.h"

namespace config {

/// A projectile.
struct BallisticTmpl {
    int32_t id = 0;                 // projectile id
    int32_t speed = 0;              // flight speed
    int32_t initPosType = 0;        // not used: projectiles start at the top of the caster
    std::string effect;             // effect that is shown as the projectile
    std::string destructionEffect;  // effect where the projectile lands
    float destructionTime = 0;      // duration of that effect in seconds, at most 3
    std::string showTargetArea;     // effect that marks the target point during the flight
    float showTargetDuration = 0;   // duration of the mark in seconds

    static constexpr const char* CONFIG_FILES[] = {"BallisticTmpl"};
    static KeyedTable<BallisticTmpl>& configs();
    static const BallisticTmpl* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
