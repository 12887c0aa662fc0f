#pragma once

#include <cstdint>

#include "Zevrin.CoreModule/Runtime.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// The answer to a draw does not name its pool, so whoever draws notes it here.
struct LastDraw : Singleton<LastDraw> {
    int32_t lotteryPoolID = 0;
};

}  // namespace tyrsk
