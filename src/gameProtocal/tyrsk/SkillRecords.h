#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk {

/// One learned skill of one role.
struct tagSkillMsgInfo {
    int32_t dwID{};       // kind * 100 + level
    int32_t nCoolDown{};  // milliseconds left
    int32_t nProficiency{};
    int32_t dwHeroId{};  // the role that owns it
    uint8_t byState{};   // cultivation mode, 0 for none
};

/// One buff on one unit.
struct tagBuffMsgInfo {
    int32_t dwSrcRoleId{};       // the caster
    int32_t dwBuffTypeID{};      // BuffTmpl id; its group is this id / 100
    int32_t nPersistTimeLeft{};  // seconds; negative is permanent
    int32_t nMaxPersistTime{};   // seconds
    int32_t nWarpTimes{};        // stack count
};

}  // namespace tyrsk
