/*
 * Holds the scene's geometry helpers: rectangle overlap, stepping towards a target, normalising,
 * and conversion between angles and quaternions. Vectors too short to have a direction become
 * zero, and LookRotation tests for that zero to pick another axis. EulerAngles reads its angles
 * from the matrix that Euler's order of rotation implies, so the two must change together.
 */
#include "engine/scene/Math.h"

#include <cmath>
#include <glm/gtc/quaternion.hpp>

namespace engine {
namespace {

constexpr float kShortestDirection = 1e-5f;
constexpr float kFullTurn = 360.0f;

template <class Vector>
Vector NormalizedOrZero(const Vector& vector) {
    const float length = glm::length(vector);
    return length > kShortestDirection ? vector / length : Vector(0.0f);
}

// Adds a full turn to negative angles, so -90 becomes 270. Noise around zero is cut off first,
// because -0.00001 would otherwise round to 360 as a float.
float ToPositiveDegrees(double radians) {
    constexpr double kRoundingNoise = 1e-4;
    const double degrees = radians * kRadiansToDegrees;
    if (std::abs(degrees) < kRoundingNoise) return 0;
    return float(degrees < 0 ? degrees + kFullTurn : degrees);
}

}  // namespace

Rect Rect::Intersection(const Rect& other) const {
    const Vec2 min = glm::max(Min(), other.Min());
    // The outer max keeps the size from going negative: on one axis, 0..2 against 5..6 gives min 5
    // and max 5, so the width is 0.
    return FromMinMax(min, glm::max(min, glm::min(Max(), other.Max())));
}

Color Lerp(const Color& from, const Color& to, float t) {
    return {Lerp(from.r, to.r, t), Lerp(from.g, to.g, t), Lerp(from.b, to.b, t), Lerp(from.a, to.a, t)};
}

float MoveTowards(float current, float target, float maxStep) {
    if (std::abs(target - current) <= maxStep) return target;
    return current + (target >= current ? maxStep : -maxStep);
}

Vec3 MoveTowards(const Vec3& current, const Vec3& target, float maxStep) {
    const Vec3 way = target - current;
    const float distance = glm::length(way);
    return distance <= maxStep || distance == 0 ? target : current + way / distance * maxStep;
}

Vec2 Normalized(const Vec2& vector) {
    return NormalizedOrZero(vector);
}

Vec3 Normalized(const Vec3& vector) {
    return NormalizedOrZero(vector);
}

Quat Euler(float x, float y, float z) {
    return glm::angleAxis(y * kDegreesToRadians, Vec3(0, 1, 0)) * glm::angleAxis(x * kDegreesToRadians, Vec3(1, 0, 0)) *
           glm::angleAxis(z * kDegreesToRadians, Vec3(0, 0, 1));
}

Quat Euler(const Vec3& degrees) {
    return Euler(degrees.x, degrees.y, degrees.z);
}

Vec3 EulerAngles(const Quat& rotation) {
    constexpr double kGimbalLock = 1e-4;
    const glm::dmat3 m = glm::mat3_cast(glm::normalize(glm::dquat(rotation)));
    // m[2] is the image of +z, (cos x sin y, -sin x, cos x cos y), so its horizontal length is the
    // cosine of x.
    const double cosX = std::hypot(m[2][0], m[2][2]);
    const float x = ToPositiveDegrees(std::atan2(-m[2][1], cosX));
    // When looking straight up or down, y and z rotate about the same axis, so y gets the whole angle.
    if (cosX < kGimbalLock) return {x, ToPositiveDegrees(std::atan2(-m[0][2], m[0][0])), 0};
    return {x, ToPositiveDegrees(std::atan2(m[2][0], m[2][2])), ToPositiveDegrees(std::atan2(m[0][1], m[1][1]))};
}

Quat LookRotation(const Vec3& forward, const Vec3& up) {
    const Vec3 z = Normalized(forward);
    if (z == Vec3(0)) return kNoRotation;
    Vec3 x = Normalized(glm::cross(up, z));
    // The cross product vanishes when `up` is parallel to z. World +y is tried next, and +x serves
    // when z is vertical too.
    if (x == Vec3(0)) x = Normalized(glm::cross(Vec3(0, 1, 0), z));
    if (x == Vec3(0)) x = Vec3(1, 0, 0);
    return glm::quat_cast(glm::mat3(x, glm::cross(z, x), z));
}

}  // namespace engine
