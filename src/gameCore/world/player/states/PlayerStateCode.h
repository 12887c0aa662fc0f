#pragma once

#include <cstdint>

namespace tyrsk {

/// The slots of the controlled unit's state table. As the result of an update, `none` means that the state continues.
enum class PlayerStateCode : uint8_t {
    none,
    idle,
    move,
    moveTo,
    injury,
    dead,
    death,
    castRequest,
    cast,
    spell,
    specialMoveTeleport,
    specialMoveDash,
    specialMoveRepel,
    stall,
    practice,
    count = 16,
};

}  // namespace tyrsk
