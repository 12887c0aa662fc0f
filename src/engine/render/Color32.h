#pragma once

#include <algorithm>
#include <cstdint>

#include "engine/scene/Math.h"

namespace engine {

/// A colour as stored in pixels and vertices: one byte per channel, not premultiplied by alpha.
struct Color32 {
    uint8_t r, g, b, a;

    static constexpr Color32 White() { return {255, 255, 255, 255}; }

    /// Clamps the channels to 0..1. NaN becomes 0.
    static Color32 From(const Color& color) {
        const auto byte = [](float value) { return uint8_t(value > 0 ? std::min(value, 1.0f) * 255 + 0.5f : 0); };
        return {byte(color.r), byte(color.g), byte(color.b), byte(color.a)};
    }

    /// Returns the grey with the same brightness.
    constexpr Color32 Greyed() const {
        const auto level = uint8_t((r * 77 + g * 150 + b * 29) >> 8);
        return {level, level, level, a};
    }

    /// Multiplies the channels, to tint one colour by another.
    friend constexpr Color32 operator*(Color32 x, Color32 y) {
        const auto mix = [](unsigned p, unsigned q) { return uint8_t((p * q + 255) >> 8); };
        return {mix(x.r, y.r), mix(x.g, y.g), mix(x.b, y.b), mix(x.a, y.a)};
    }

    friend constexpr bool operator==(Color32, Color32) = default;
};

}  // namespace engine
