#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk::equip {

/// Client: breaks items down.
struct NET_SIC_Decompose_begin {
    int16_t nConType{};
    std::vector<int64_t> decomposeid{};  // serials of the items
};

/// Server: the result of breaking items down.
struct NET_SIS_Decompose_result {
    int32_t errorInfo{};
};

/// Client: moves the gems of one piece of equipment to another.
struct NET_SIC_gem_exchange {
    int64_t srEquipId{};
    int64_t descEquipId{};
    int32_t dwHeroId{};
};

/// Server: the result of moving gems.
struct NET_SIS_gem_exchange {
    int32_t nError{};
};

/// Client: sets the attack mode and the thresholds (in percent) of a worn flying treasure.
struct NET_C2S_MagicWeaponAttack {
    int32_t nRoleId{};
    int64_t n64EquipId{};
    uint8_t byMagicAttackTYpe{};
    uint8_t byUseMagicHp{};
    uint8_t byUseMagicMp{};
    uint8_t byUseMagicSpirit{};
};

/// Server: the current attack mode and thresholds of a flying treasure.
struct NET_S2C_MagicWeaponAttack {
    int32_t nRoleId{};
    int64_t n64EquipId{};
    uint8_t byMagicAttackTYpe{};
    uint8_t byUseMagicHp{};
    uint8_t byUseMagicMp{};
    uint8_t byUseMagicSpirit{};
};

}  // namespace tyrsk::equip
