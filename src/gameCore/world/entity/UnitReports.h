#pragma once

// Helpers to read the server's messages about units, both for the controlled unit and for all others.

#include <cstdint>

#include "engine/scene/Math.h"

namespace tyrsk {

/// The server sends speeds, scales and rates in ten-thousandths.
inline constexpr float kWireFraction = 0.0001f;

/// Damage types (a skill's `DemageType`) for which a miss shows a special text.
inline constexpr int32_t kMagicDamage = 2;
inline constexpr int32_t kPoisonDamage = 3;

/// Returns the filled part of a bar, from 0 to 1. Returns 0 when both values are 0.
inline float BarFraction(int32_t value, int32_t max) {
    if (max == 0) return value > 0 ? 1 : 0;
    return engine::Clamp01(float(value) / float(max));
}

}  // namespace tyrsk
