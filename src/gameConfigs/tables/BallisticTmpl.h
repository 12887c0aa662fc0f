#pragma once

#include <cstdint>
#include <string>

#include "gameConfigs/Table.h"

namespace config {

/// A projectile.
struct BallisticTmpl {
    int32_t id = 0;                 // projectile id
    int32_t speed = 0;              // flight speed (flight time = distance / speed)
    int32_t initPosType = 0;        // cast point on the caster the projectile starts from
    std::string effect;             // effect string of the flying projectile
    std::string destructionEffect;  // effect played where it lands
    float destructionTime = 0;      // seconds the landing effect lasts, clamped to 0-3
    std::string showTargetArea;     // effect marking the target point during the flight
    float showTargetDuration = 0;   // seconds the target marker stays

    static constexpr const char* CONFIG_FILES[] = {"BallisticTmpl"};
    static KeyedTable<BallisticTmpl>& configs();
    static const BallisticTmpl* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
