#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk::dulm {

/// Client: chooses the direction of a breakthrough.
struct C2S_SelectBreakLevelPlan {
    int32_t nRoleId{};
    uint8_t byBreakLevelPlan{};  // BreakthroughTmpl id
};

/// Server: whether the direction was accepted.
struct S2C_SelectBreakLevelPlan {
    int32_t nError{};
    int32_t nRoleId{};
    uint8_t byBreakLevelPlan{};
};

/// Client: the role has reached a checkpoint.
struct C2S_StartBreakLevelProb {
    int32_t dwRoleId{};
    int32_t nId{};  // kind of checkpoint
};

/// Server: the outcome of a checkpoint.
struct S2C_StartBreakLevelProb {
    int32_t nError{};
    int32_t dwRoleId{};
    int32_t nId{};  // kind of checkpoint; 0 or less when the whole breakthrough succeeded
};

/// Client: asks to start a breakthrough's trials.
struct C2S_StartBreakLevel {
    int32_t dwRoleId{};
};

/// Server: a trial or tribulation starts, goes on or ends.
struct S2C_StartBreakLevel {
    int32_t nError{};
    int32_t dwRoleId{};
    int32_t nId{};     // kind of checkpoint
    int32_t nTime{};   // seconds
    int32_t nValue{};  // this and the next: the trial's own values
    int32_t nValue2{};
};

/// Client: what the player did in a trial or tribulation.
struct C2S_BreakLevelOperate {
    int32_t dwRoleId{};
    int32_t nId{};  // kind of checkpoint
    int32_t nValue{};
};

/// Client: asks to go to the tribulation map.
struct C2S_RoleLevelBreak {
    int32_t dwRoleId{};
};

/// Server: how far a role's breakthrough has come.
struct S2C_InitBreakLevelInfo {
    int32_t nRoleId{};
    uint8_t byBreakLevelId{};  // the stage
    uint8_t byBreakLevelPlan{};
};

}  // namespace tyrsk::dulm
