#pragma once

#include <cstddef>

namespace tyrsk {

/// Hash and equality for float keys of a hash map. Keys count as equal when they are in the same step of 0.01 %.
struct FloatEqualityComparer {
    static constexpr float FloatEqualityPrecision = 0.0001f;

    /// Rounds the absolute value down to a power of 1.0001.
    static float Quantize(float value);
    static bool Equals(float value, float other);
    static size_t GetHashCode(float value);

    size_t operator()(float value) const { return GetHashCode(value); }
    bool operator()(float value, float other) const { return Equals(value, other); }
};

}  // namespace tyrsk
