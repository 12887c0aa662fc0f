#pragma once

#include <cstdint>
#include <optional>
#include <span>

#include "Zevrin.CoreModule/ListenerList.h"
#include "Zevrin.CoreModule/Runtime.h"
#include "engine/render/Bounds.h"
#include "engine/render/LiveList.h"

namespace engine {

class Collider;
class ContactSensor;

struct RaycastHit {
    Collider* collider;
    Vec3 point;
    float distance;
};

/// Queries over the live colliders, as their nodes stand at that moment. Each is one pass over them: nearly all
/// colliders move in every frame and few queries are made, so an index would cost more to keep than it saves.
class Physics : public zevrin::Singleton<Physics>, public zevrin::Tracked {
public:
    Physics();

    /// The nearest collider on a layer of the mask. Of two that are level, the smaller: a building before the ground.
    static std::optional<RaycastHit> Raycast(const Ray& ray, float maxDistance, uint32_t layerMask);
    /// These fill `results` from the front, as far as it reaches, and give the count. The order means nothing.
    static size_t RaycastAll(const Ray& ray, float maxDistance, uint32_t layerMask, std::span<RaycastHit> results);
    static size_t OverlapSphere(const Vec3& center, float radius, uint32_t layerMask, std::span<Collider*> results);

private:
    friend class Collider;
    friend class ContactSensor;

    void Add(Collider* collider);
    void Remove(Collider* collider);

    LiveList<Collider> colliders_;
    zevrin::ListenerList<ContactSensor> sensors_;
};

}  // namespace engine
