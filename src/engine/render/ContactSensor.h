#pragma once

#include <cstdint>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "engine/scene/Layers.h"

namespace engine {

class Collider;

/// Reports the colliders that begin and cease to touch the collider of its own node, once a frame after the updates.
/// Each sensor looks at every collider, so give one only to the few bodies whose contacts matter.
class ContactSensor : public Component {
public:
    uint32_t layerMask = layers::kAll;
    Event<Collider*> onEnter;
    /// Follows every enter. When the other collider or the sensor is disabled or destroyed it comes at once, while the
    /// other's node is still whole.
    Event<Collider*> onLeave;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    friend class Physics;

    void Scan();
    void Leave(Collider* other);

    // Live colliders only: Physics takes one out as it is disabled.
    std::vector<Collider*> touching_;
    std::vector<Collider*> found_;
};

}  // namespace engine
