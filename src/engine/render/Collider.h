#pragma once

#include <cstdint>

#include "engine/render/Solid.h"
#include "engine/scene/Component.h"

namespace engine {

/// A body that rays, overlap queries and contact sensors find while it is live (Physics.h). It follows its node's
/// transform and is on its node's layer. Nothing is ever pushed or stopped by it.
class Collider : public Component {
public:
    /// In the node's own space.
    Vec3 center{};
    /// Marks a body that others may walk through. Only the game's rules give it a meaning.
    bool isTrigger = false;

    virtual Solid WorldSolid() const = 0;

protected:
    void OnEnable() override;
    void OnDisable() override;

    /// The solid's place and axes, and the node's scale along them.
    Solid Placed(Vec3& scale) const;

private:
    template <class>
    friend class LiveList;

    int32_t liveSlot_ = -1;
};

class BoxCollider : public Collider {
public:
    Vec3 size{1};

    Solid WorldSolid() const override;
};

/// Stands along its node's y. One no higher than it is wide is a sphere.
class CapsuleCollider : public Collider {
public:
    float radius = 0.5f;
    /// From tip to tip.
    float height = 1;

    Solid WorldSolid() const override;
};

}  // namespace engine
