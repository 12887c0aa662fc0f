#pragma once

#include <cstdint>

#include "engine/render/Solid.h"
#include "engine/scene/Component.h"

namespace engine {

/// A shape that rays, overlap queries and contact sensors find while it is live (Physics.h). It follows its node's
/// transform and is on its node's layer. It never pushes or stops anything.
class Collider : public Component {
public:
    /// In the node's own space.
    Vec3 center{};
    /// Marks a shape that does not block units. The engine itself ignores this flag.
    bool isTrigger = false;

    virtual Solid WorldSolid() const = 0;

protected:
    void OnEnable() override;
    void OnDisable() override;

    /// Returns a solid with the collider's centre and axes in the world, but without a size. `scale` receives the
    /// node's scale along the axes.
    Solid WorldFrame(Vec3& scale) const;

private:
    template <class>
    friend class LiveList;

    int32_t liveSlot = -1;
};

class BoxCollider : public Collider {
public:
    Vec3 size{1};

    Solid WorldSolid() const override;
};

/// A capsule along its node's y axis. If it is no higher than it is wide, it is a sphere.
class CapsuleCollider : public Collider {
public:
    float radius = 0.5f;
    /// The whole height, with the round ends.
    float height = 1;

    Solid WorldSolid() const override;
};

}  // namespace engine
