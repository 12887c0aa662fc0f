#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk {

/// Server: one field of the family's dulm::ForceData changed.
struct S2C_UpdateForceSingleData {
    int16_t nType{};  // 0 time, 1 to 4 the fields nReiki to nReikiCost, 5 nPlantBuildMax, 6 nRoleMax, 7 actorsCount
    int32_t nValue{};
};

}  // namespace tyrsk
