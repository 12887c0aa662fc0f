#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk::dulm {

/// Client: chooses the direction of a breakthrough.
struct C2S_SelectBreakLevelPlan {
    int32_t nRoleId{};
    uint8_t byBreakLevelPlan{};  // BreakthroughTmpl id
};

/// Server: whether the direction of the breakthrough was accepted.
struct S2C_SelectBreakLevelPlan {
    int32_t nError{};
    int32_t nRoleId{};
    uint8_t byBreakLevelPlan{};
};

/// Client: reports that the role has reached a checkpoint.
struct C2S_StartBreakLevelProb {
    int32_t dwRoleId{};
    int32_t nId{};  // kind of checkpoint
};

/// Server: the result of a checkpoint.
struct S2C_StartBreakLevelProb {
    int32_t nError{};
    int32_t dwRoleId{};
    int32_t nId{};  // kind of checkpoint; 0 or less after the last one: the breakthrough has succeeded
};

/// Client: starts the trials of a breakthrough.
struct C2S_StartBreakLevel {
    int32_t dwRoleId{};
};

/// Server: a trial or tribulation starts, continues or ends.
struct S2C_StartBreakLevel {
    int32_t nError{};
    int32_t dwRoleId{};
    int32_t nId{};     // kind of checkpoint
    int32_t nTime{};   // in seconds
    int32_t nValue{};  // the meaning of nValue and nValue2 depends on the checkpoint
    int32_t nValue2{};
};

/// Client: the player's action in a trial or tribulation.
struct C2S_BreakLevelOperate {
    int32_t dwRoleId{};
    int32_t nId{};  // kind of checkpoint
    int32_t nValue{};
};

/// Client: requests to enter the tribulation map.
struct C2S_RoleLevelBreak {
    int32_t dwRoleId{};
};

/// Server: the progress of a role's breakthrough.
struct S2C_InitBreakLevelInfo {
    int32_t nRoleId{};
    uint8_t byBreakLevelId{};  // the current stage
    uint8_t byBreakLevelPlan{};
};

}  // namespace tyrsk::dulm
