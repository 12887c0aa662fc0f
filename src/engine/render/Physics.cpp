#include "engine/render/Physics.h"

#include "engine/render/Collider.h"
#include "engine/render/ContactSensor.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Node.h"

namespace engine {
namespace {

constexpr float kLevelTolerance = 1e-3f;

bool IsOn(const Collider& collider, uint32_t layerMask) {
    return (layerMask & layers::Mask(collider.GetNode()->Layer())) != 0;
}

}  // namespace

Physics::Physics() {
    Engine::Instance().AddHook(Phase::Contacts, this, [this] { sensors.NotifyInOrder(&ContactSensor::Scan); });
}

std::optional<RaycastHit> Physics::Raycast(const Ray& ray, float maxDistance, uint32_t layerMask) {
    std::optional<RaycastHit> best;
    float bestReach = 0;
    for (Collider* collider : Instance().colliders.Items()) {
        if (!IsOn(*collider, layerMask)) continue;
        const Solid solid = collider->WorldSolid();
        const std::optional<float> distance = solid.Raycast(ray);
        if (!distance || *distance > maxDistance) continue;
        if (best) {
            const float lead = best->distance - *distance;
            if (lead < -kLevelTolerance || (lead <= kLevelTolerance && solid.Reach() >= bestReach)) continue;
        }
        best = {collider, ray.PointAt(*distance), *distance};
        bestReach = solid.Reach();
    }
    return best;
}

size_t Physics::RaycastAll(const Ray& ray, float maxDistance, uint32_t layerMask, std::span<RaycastHit> results) {
    size_t count = 0;
    for (Collider* collider : Instance().colliders.Items()) {
        if (count == results.size()) break;
        if (!IsOn(*collider, layerMask)) continue;
        const std::optional<float> distance = collider->WorldSolid().Raycast(ray);
        if (distance && *distance <= maxDistance) results[count++] = {collider, ray.PointAt(*distance), *distance};
    }
    return count;
}

size_t Physics::OverlapSphere(const Vec3& center, float radius, uint32_t layerMask, std::span<Collider*> results) {
    const Solid sphere{.center = center, .radius = radius};
    size_t count = 0;
    for (Collider* collider : Instance().colliders.Items()) {
        if (count == results.size()) break;
        if (IsOn(*collider, layerMask) && collider->WorldSolid().Overlaps(sphere)) results[count++] = collider;
    }
    return count;
}

void Physics::Add(Collider* collider) {
    colliders.Add(collider);
}

void Physics::Remove(Collider* collider) {
    colliders.Remove(collider);
    sensors.NotifyInOrder(&ContactSensor::Leave, collider);
}

}  // namespace engine
