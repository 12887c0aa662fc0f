#pragma once

// How the server's reports read, for the controlled unit and for all others alike.

#include <cstdint>

#include "engine/scene/Math.h"

namespace tyrsk {

/// Speeds, scales and rates travel as ten-thousandths.
inline constexpr float kWireFraction = 0.0001f;

/// The values of a skill's `DemageType` whose miss has a hint of its own.
inline constexpr int32_t kMagicDamage = 2;
inline constexpr int32_t kPoisonDamage = 3;

/// Nothing of nothing gives an empty bar.
inline float BarFraction(int32_t value, int32_t max) {
    if (max == 0) return value > 0 ? 1 : 0;
    return engine::Clamp01(float(value) / float(max));
}

}  // namespace tyrsk
