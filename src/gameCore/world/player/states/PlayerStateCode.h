#pragma once

#include <cstdint>

namespace tyrsk {

/// The slots of the controlled player's state table. As the result of an update, `none` means "stay".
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
