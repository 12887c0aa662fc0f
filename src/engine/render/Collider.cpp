#include "engine/render/Collider.h"

#include <algorithm>

#include "engine/layout/Element.h"
#include "engine/render/Physics.h"
#include "engine/scene/Declare.h"

namespace engine {

COMPONENT(Collider, Component) {
    FIELD(center, isTrigger);
}

COMPONENT(BoxCollider, Collider) {
    FIELD(size);
}

COMPONENT(CapsuleCollider, Collider) {
    FIELD(radius, height);
}

ELEMENT(BoxCollider) {
    element.Add<BoxCollider>();
}

ELEMENT(CapsuleCollider) {
    element.Add<CapsuleCollider>();
}

void Collider::OnEnable() {
    Physics::Instance().Add(this);
}

void Collider::OnDisable() {
    if (Physics* physics = Physics::TryInstance()) physics->Remove(this);
}

Solid Collider::WorldFrame(Vec3& scale) const {
    const Mat4 world = GetNode()->WorldMatrix();
    Solid solid{.center = Vec3(world * Vec4(center, 1))};
    for (int axis = 0; axis < 3; ++axis) {
        const Vec3 direction{world[axis]};
        scale[axis] = glm::length(direction);
        solid.axes[size_t(axis)] = scale[axis] > 0 ? direction / scale[axis] : Vec3{};
    }
    return solid;
}

Solid BoxCollider::WorldSolid() const {
    Vec3 scale{};
    Solid solid = WorldFrame(scale);
    solid.halfSize = glm::abs(size) * scale * 0.5f;
    return solid;
}

Solid CapsuleCollider::WorldSolid() const {
    Vec3 scale{};
    Solid solid = WorldFrame(scale);
    solid.radius = std::max(0.0f, radius) * std::max(scale.x, scale.z);
    solid.halfSize.y = std::max(0.0f, height * scale.y * 0.5f - solid.radius);
    return solid;
}

}  // namespace engine
