#include "engine/render/Solid.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace engine {
namespace {

constexpr float kTolerance = 1e-4f;
constexpr float kNever = std::numeric_limits<float>::infinity();
constexpr int kApproachSteps = 16;

Vec3 ToOwnAxes(const Solid& solid, const Vec3& vector) {
    return {glm::dot(vector, solid.axes[0]), glm::dot(vector, solid.axes[1]), glm::dot(vector, solid.axes[2])};
}

/// Returns the point of the box, without the radius, that is nearest to `point`.
Vec3 NearestInCore(const Solid& solid, const Vec3& point) {
    const Vec3 own = glm::clamp(ToOwnAxes(solid, point - solid.center), -solid.halfSize, solid.halfSize);
    return solid.center + solid.axes[0] * own.x + solid.axes[1] * own.y + solid.axes[2] * own.z;
}

float EnterSphere(const Vec3& offset, const Vec3& direction, float radius) {
    const float a = glm::dot(direction, direction);
    const float b = glm::dot(offset, direction);
    const float discriminant = b * b - a * (glm::dot(offset, offset) - radius * radius);
    return a > kTolerance && discriminant >= 0 ? (-b - std::sqrt(discriminant)) / a : kNever;
}

float EnterCapsule(const Ray& ray, float halfLength, float radius) {
    const Vec3 end{0, halfLength, 0};
    const Vec3 across{1, 0, 1};
    const float side = EnterSphere(ray.origin * across, ray.direction * across, radius);
    if (side != kNever && std::abs(ray.PointAt(side).y) <= halfLength) return side;
    return std::min(EnterSphere(ray.origin - end, ray.direction, radius),
                    EnterSphere(ray.origin + end, ray.direction, radius));
}

float EnterBox(const Ray& ray, const Vec3& halfSize) {
    float enter = -kNever;
    float leave = kNever;
    for (int axis = 0; axis < 3; ++axis) {
        if (ray.direction[axis] == 0) {
            if (std::abs(ray.origin[axis]) > halfSize[axis]) return kNever;
            continue;
        }
        const float low = (-halfSize[axis] - ray.origin[axis]) / ray.direction[axis];
        const float high = (halfSize[axis] - ray.origin[axis]) / ray.direction[axis];
        enter = std::max(enter, std::min(low, high));
        leave = std::min(leave, std::max(low, high));
    }
    return enter <= leave ? enter : kNever;
}

}  // namespace

bool Solid::Overlaps(const Solid& other) const {
    if (!(glm::distance(center, other.center) <= Reach() + other.Reach() + kTolerance)) return false;
    // Finds the nearest point of one box and then of the other, in turn. The distance between these points approaches
    // the shortest distance between the boxes. If their axes are parallel, as those of units and buildings are, the
    // first step already finds it.
    Vec3 theirs = other.center;
    for (int step = 0; step < kApproachSteps; ++step) {
        const Vec3 ours = NearestInCore(*this, theirs);
        const Vec3 next = NearestInCore(other, ours);
        if (glm::distance(ours, next) <= radius + other.radius + kTolerance) return true;
        if (glm::distance(theirs, next) <= kTolerance) break;
        theirs = next;
    }
    return false;
}

std::optional<float> Solid::Raycast(const Ray& ray) const {
    const Vec3 toCenter = center - ray.origin;
    if (!(glm::length(glm::cross(toCenter, ray.direction)) <= Reach())) return std::nullopt;
    const Ray own{ToOwnAxes(*this, -toCenter), ToOwnAxes(*this, ray.direction)};
    const float distance = radius > 0 ? EnterCapsule(own, halfSize.y, radius) : EnterBox(own, halfSize);
    return distance >= 0 && distance != kNever ? std::optional(distance) : std::nullopt;
}

}  // namespace engine
