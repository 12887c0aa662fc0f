#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk {

/// A skill that a role has learned.
struct tagSkillMsgInfo {
    int32_t dwID{};       // skill kind * 100 + level
    int32_t nCoolDown{};  // remaining milliseconds
    int32_t nProficiency{};
    int32_t dwHeroId{};  // the role that owns it
    uint8_t byState{};   // cultivation mode, 0 for none
};

/// A buff of a unit.
struct tagBuffMsgInfo {
    int32_t dwSrcRoleId{};       // the caster
    int32_t dwBuffTypeID{};      // BuffTmpl id; its group is this id / 100
    int32_t nPersistTimeLeft{};  // in seconds; a negative value means permanent
    int32_t nMaxPersistTime{};   // in seconds
    int32_t nWarpTimes{};        // stack count
};

}  // namespace tyrsk
