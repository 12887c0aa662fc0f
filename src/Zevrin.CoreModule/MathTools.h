#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

#include "Zevrin.CoreModule/Numeric.h"
#include "Zevrin.CoreModule/Random.h"

namespace zevrin {

class MathTools {
public:
    static constexpr float Deg2Rad = 0.017453292f;
    static constexpr float Rad2Deg = 57.29578f;

    /// Like `std::clamp`, but `min` may be greater than `max`.
    static constexpr float Clamp(float value, float min, float max) {
        return value < min ? min : value > max ? max : value;
    }
    static constexpr int Clamp(int value, int min, int max) { return value < min ? min : value > max ? max : value; }

    /// Returns one of 10,000 evenly spaced values in [0, maxValue).
    static float NextFloat(Random& random, float maxValue = 1) {
        return static_cast<float>(random.Next(10000)) * 0.0001f * maxValue;
    }

    /// Converts a fraction to whole percent: 0.5 becomes 50. Every value above 0 becomes at least 1. Only the low 8
    /// bits are kept.
    static uint8_t FloatPercentToByteValue(float percentValue) {
        return percentValue <= 0 ? 0 : static_cast<uint8_t>(std::max(ToInt(percentValue * 100 + 0.5f), 1));
    }

    /// Whether the point is inside the sphere or on its surface.
    static bool IsInArea(float x, float y, float z, float area_x, float area_y, float area_z, float area_radius) {
        const float dx = std::abs(x - area_x);
        const float dy = std::abs(y - area_y);
        const float dz = std::abs(z - area_z);
        if (dx > area_radius || dy > area_radius || dz > area_radius) return false;
        return dx * dx + dy * dy + dz * dz <= area_radius * area_radius;
    }

    static bool IsInArea(float x, float y, float area_x, float area_y, float area_radius) {
        return IsInArea(x, y, 0, area_x, area_y, 0, area_radius);
    }

    /// The angle in degrees between the y axis and the direction (x, y). It is positive toward the x axis.
    static float Atan2ByDeg(float x, float y) { return static_cast<float>(std::atan2(double{x}, double{y}) * Rad2Deg); }
};

/// Sets and tests bits of a byte. An index above 7 refers to no bit.
class BitFlag {
public:
    static constexpr uint8_t AddByteFlag(uint8_t value, uint8_t bitIndex) { return value | Mask(bitIndex); }
    static constexpr bool TestByteFlag(uint8_t value, uint8_t bitIndex) { return (value & Mask(bitIndex)) != 0; }

private:
    static constexpr uint8_t Mask(uint8_t bitIndex) { return bitIndex < 8 ? static_cast<uint8_t>(1 << bitIndex) : 0; }
};

}  // namespace zevrin
