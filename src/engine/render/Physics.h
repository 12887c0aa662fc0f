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

/// Queries over the live colliders at their present positions. Each query checks all colliders. An index would cost
/// more than it saves, because nearly all colliders move in every frame and queries are rare.
class Physics : public zevrin::Singleton<Physics>, public zevrin::Tracked {
public:
    Physics();

    /// Returns the nearest hit on a collider whose layer is in the mask. Of two at the same distance, returns the
    /// smaller collider, such as a building instead of the ground.
    static std::optional<RaycastHit> Raycast(const Ray& ray, float maxDistance, uint32_t layerMask);
    /// These write as many results as fit into `results`, in no particular order, and return their number.
    static size_t RaycastAll(const Ray& ray, float maxDistance, uint32_t layerMask, std::span<RaycastHit> results);
    static size_t OverlapSphere(const Vec3& center, float radius, uint32_t layerMask, std::span<Collider*> results);

private:
    friend class Collider;
    friend class ContactSensor;

    void Add(Collider* collider);
    void Remove(Collider* collider);

    LiveList<Collider> colliders;
    zevrin::ListenerList<ContactSensor> sensors;
};

}  // namespace engine
