#pragma once

#include <cstdint>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "engine/scene/Layers.h"

namespace engine {

class Collider;

/// Reports when other colliders begin or stop touching the collider of its own node. It checks this once per frame,
/// after the updates. Each sensor checks every collider, so add one only to the few bodies whose contacts matter.
class ContactSensor : public Component {
public:
    uint32_t layerMask = layers::kAll;
    Event<Collider*> onEnter;
    /// Fires once for each onEnter, when the contact ends. When the other collider or the sensor is disabled or
    /// destroyed, it fires at once, while the other's node is still complete.
    Event<Collider*> onLeave;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    friend class Physics;

    void Scan();
    void Leave(Collider* other);

    // Contains only live colliders, because Physics removes a collider when it is disabled.
    std::vector<Collider*> touching;
    std::vector<Collider*> found;
};

}  // namespace engine
