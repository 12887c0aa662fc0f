#include "engine/render/ContactSensor.h"

#include <algorithm>

#include "engine/render/Collider.h"
#include "engine/render/Physics.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Prefetch.h"

namespace engine {
namespace {

bool Holds(const std::vector<Collider*>& colliders, const Collider* collider) {
    return std::ranges::find(colliders, collider) != colliders.end();
}

}  // namespace

COMPONENT(ContactSensor, Component) {
    FIELD(layerMask, onEnter, onLeave);
}

void ContactSensor::OnEnable() {
    Physics::Instance().sensors.Add(this);
}

void ContactSensor::OnDisable() {
    if (Physics* physics = Physics::TryInstance()) physics->sensors.Remove(this);
    while (!touching.empty()) Leave(touching.back());
}

void ContactSensor::Scan() {
    found.clear();
    const Collider* own = GetNode()->Get<Collider>();
    if (own && own->IsLive()) {
        const Solid body = own->WorldSolid();
        const std::vector<Collider*>& all = Physics::Instance().colliders.Items();
        for (size_t i = 0; i < all.size(); ++i) {
            if (i + 2 * kLookAhead < all.size()) {
                Prefetch<sizeof(CapsuleCollider)>(all[i + 2 * kLookAhead]);
                Prefetch<2 * kCacheLine>(all[i + kLookAhead]->GetNode());
            }
            Collider* const other = all[i];
            const Node* node = other->GetNode();
            if (node == GetNode() || !(layerMask & layers::Mask(node->Layer()))) continue;
            if (body.Overlaps(other->WorldSolid())) found.push_back(other);
        }
    }

    // `touching` may become shorter during this loop, because a handler may disable colliders or this sensor.
    for (size_t i = touching.size(); i-- > 0;) {
        if (i < touching.size() && !Holds(found, touching[i])) Leave(touching[i]);
    }
    for (Collider* other : found) {
        if (!IsLive() || !other->IsLive() || Holds(touching, other)) continue;
        touching.push_back(other);
        onEnter(other);
    }
}

void ContactSensor::Leave(Collider* other) {
    if (std::erase(touching, other) > 0) onLeave(other);
}

}  // namespace engine
