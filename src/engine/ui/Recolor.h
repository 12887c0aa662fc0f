#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Math.h"

namespace engine {

class Graphic;

/// Changes the colour of a graphic while this component is live. For example, the mark of a selected tab highlights the
/// tab's caption.
class Recolor final : public Component {
public:
    Ref<Graphic> recolored;
    Color recolor;

private:
    DECLARED(Recolor);

    void OnEnable() override;
    void OnDisable() override;

    // Declared with FIELD, so that a clone of a recoloured graphic gets them too, and can restore the original colour.
    Color plain;
    bool applied = false;
};

}  // namespace engine
