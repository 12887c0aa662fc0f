#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Math.h"

namespace engine {

class Graphic;

/// Gives a graphic another colour for as long as this component is live: the mark of a chosen tab lights its caption.
class Recolor final : public Component {
public:
    Ref<Graphic> recolored;
    Color recolor;

private:
    DECLARED(Recolor);

    void OnEnable() override;
    void OnDisable() override;

    // Declared, so that the clone of a lit graphic knows the way back.
    Color plain_;
    bool applied_ = false;
};

}  // namespace engine
