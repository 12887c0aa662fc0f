#pragma once

#include <cstdint>
#include <glm/common.hpp>
#include <glm/ext/matrix_float4x4.hpp>
#include <glm/ext/quaternion_float.hpp>
#include <glm/ext/vector_float2.hpp>
#include <glm/ext/vector_float3.hpp>
#include <glm/ext/vector_float4.hpp>
#include <glm/geometric.hpp>

namespace engine {

// GLM does not initialise vectors by itself: write `Vec2 size{};`.
using Vec2 = glm::vec2;
using Vec3 = glm::vec3;
using Vec4 = glm::vec4;
using Quat = glm::quat;
using Mat4 = glm::mat4;

inline constexpr float kPi = 3.14159265358979323846f;
inline constexpr float kDegreesToRadians = kPi / 180.0f;
inline constexpr float kRadiansToDegrees = 180.0f / kPi;
inline constexpr Quat kNoRotation{1.0f, 0.0f, 0.0f, 0.0f};

/// Straight (not premultiplied) colour, each channel from 0 to 1.
struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    /// Converts from 0xRRGGBBAA.
    static constexpr Color FromRgba(uint32_t rgba) {
        return {float(rgba >> 24) / 255, float(rgba >> 16 & 0xFF) / 255, float(rgba >> 8 & 0xFF) / 255,
                float(rgba & 0xFF) / 255};
    }

    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    constexpr Color operator*(const Color& o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    bool operator==(const Color&) const = default;

    static const Color kWhite, kBlack, kClear, kGrey, kRed, kGreen, kBlue, kYellow;
};
inline constexpr Color Color::kWhite{1, 1, 1, 1};
inline constexpr Color Color::kBlack{0, 0, 0, 1};
inline constexpr Color Color::kClear{0, 0, 0, 0};
inline constexpr Color Color::kGrey{0.5f, 0.5f, 0.5f, 1};
inline constexpr Color Color::kRed{1, 0, 0, 1};
inline constexpr Color Color::kGreen{0, 1, 0, 1};
inline constexpr Color Color::kBlue{0, 0, 1, 1};
inline constexpr Color Color::kYellow{1, 1, 0, 1};

/// (x, y) is the corner with the smallest coordinates.
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    static constexpr Rect FromMinMax(Vec2 min, Vec2 max) { return {min.x, min.y, max.x - min.x, max.y - min.y}; }

    constexpr Vec2 Min() const { return {x, y}; }
    constexpr Vec2 Max() const { return {x + width, y + height}; }
    constexpr Vec2 Size() const { return {width, height}; }
    constexpr Vec2 Center() const { return {x + width / 2, y + height / 2}; }
    constexpr bool IsEmpty() const { return width <= 0 || height <= 0; }
    /// The minimum edges belong to the rectangle, the maximum edges do not.
    constexpr bool Contains(Vec2 p) const { return p.x >= x && p.x < x + width && p.y >= y && p.y < y + height; }
    /// False for rectangles that only share an edge.
    constexpr bool Overlaps(const Rect& o) const {
        return o.x + o.width > x && o.x < x + width && o.y + o.height > y && o.y < y + height;
    }
    /// Empty when the two do not overlap.
    Rect Intersection(const Rect& other) const;
    bool operator==(const Rect&) const = default;
};

/// Converts NaN to 0.
constexpr float Clamp01(float value) {
    return value > 0 ? (value < 1 ? value : 1) : 0;
}

/// Clamps `t` to 0..1. Works for numbers and vectors.
template <class T>
constexpr T Lerp(const T& from, const T& to, float t) {
    return from + (to - from) * Clamp01(t);
}
Color Lerp(const Color& from, const Color& to, float t);

/// Moves by at most `maxStep` towards `target`, and never past it.
float MoveTowards(float current, float target, float maxStep);
Vec3 MoveTowards(const Vec3& current, const Vec3& target, float maxStep);

/// Returns zero for a vector that is too short to have a direction.
Vec2 Normalized(const Vec2& vector);
Vec3 Normalized(const Vec3& vector);

/// Takes angles in degrees. Rotates about z, then x, then y.
Quat Euler(float x, float y, float z);
Quat Euler(const Vec3& degrees);
/// The inverse of Euler. Each angle is in [0, 360).
Vec3 EulerAngles(const Quat& rotation);
/// Returns the rotation that turns +z to `forward` and keeps +y as close as possible to `up`. Returns no rotation for a
/// zero `forward`.
Quat LookRotation(const Vec3& forward, const Vec3& up = {0, 1, 0});

}  // namespace engine
