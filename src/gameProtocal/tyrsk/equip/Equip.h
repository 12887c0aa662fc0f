#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk::equip {

/// Client: recycles or devours items.
struct NET_SIC_Decompose_begin {
    int16_t nConType{};
    std::vector<int64_t> decomposeid{};  // serials
};

/// Server: the result of decomposing.
struct NET_SIS_Decompose_result {
    int32_t errorInfo{};
};

/// Client: moves the gems of one piece to another.
struct NET_SIC_gem_exchange {
    int64_t srEquipId{};
    int64_t descEquipId{};
    int32_t dwHeroId{};
};

/// Server: the result of moving gems.
struct NET_SIS_gem_exchange {
    int32_t nError{};
};

/// Client: sets a worn flying treasure's attack mode and thresholds (per cent).
struct NET_C2S_MagicWeaponAttack {
    int32_t nRoleId{};
    int64_t n64EquipId{};
    uint8_t byMagicAttackTYpe{};
    uint8_t byUseMagicHp{};
    uint8_t byUseMagicMp{};
    uint8_t byUseMagicSpirit{};
};

/// Server: the attack mode and thresholds now in force for a flying treasure.
struct NET_S2C_MagicWeaponAttack {
    int32_t nRoleId{};
    int64_t n64EquipId{};
    uint8_t byMagicAttackTYpe{};
    uint8_t byUseMagicHp{};
    uint8_t byUseMagicMp{};
    uint8_t byUseMagicSpirit{};
};

}  // namespace tyrsk::equip
