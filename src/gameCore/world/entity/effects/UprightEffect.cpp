#include "engine/scene/Declare.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Keeps a picture upright on the screen, even when its effect is rotated.
class UprightEffect : public Component {
    void OnLateUpdate() override { GetNode()->SetRotation(upright); }

    const Quat upright = Euler(90, 0, 0);
};

COMPONENT(UprightEffect, Component) {}

}  // namespace tyrsk
