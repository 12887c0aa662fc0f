#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk {

/// Client: binds a beast disciple by contract.
struct C2S_LifeHeroContract {
    int32_t dwHeroId{};
};

/// Server: the result of binding a beast disciple.
struct S2C_LifeHeroContract {
    int32_t nError{};
    int32_t dwHeroId{};
};

}  // namespace tyrsk
