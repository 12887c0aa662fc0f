#pragma once

#include <algorithm>
#include <cstdint>

#include "engine/scene/Math.h"

namespace engine {

/// A colour as pixels and vertices hold it: a byte for each channel, alpha not multiplied in.
struct Color32 {
    uint8_t r, g, b, a;

    static constexpr Color32 White() { return {255, 255, 255, 255}; }

    /// Channels outside 0..1 are clamped; one that is not a number counts as 0.
    static Color32 From(const Color& color) {
        const auto byte = [](float value) { return uint8_t(value > 0 ? std::min(value, 1.0f) * 255 + 0.5f : 0); };
        return {byte(color.r), byte(color.g), byte(color.b), byte(color.a)};
    }

    /// As bright, but without colour.
    constexpr Color32 Greyed() const {
        const auto level = uint8_t((r * 77 + g * 150 + b * 29) >> 8);
        return {level, level, level, a};
    }

    /// Tints one colour by another.
    friend constexpr Color32 operator*(Color32 x, Color32 y) {
        const auto mix = [](unsigned p, unsigned q) { return uint8_t((p * q + 255) >> 8); };
        return {mix(x.r, y.r), mix(x.g, y.g), mix(x.b, y.b), mix(x.a, y.a)};
    }

    friend constexpr bool operator==(Color32, Color32) = default;
};

}  // namespace engine
