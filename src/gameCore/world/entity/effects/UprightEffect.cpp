#include "engine/scene/Declare.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Keeps art that has a top and a bottom facing the camera, whichever way its effect was turned.
class UprightEffect : public Component {
    void OnLateUpdate() override { GetNode()->SetRotation(upright); }

    const Quat upright = Euler(90, 0, 0);
};

COMPONENT(UprightEffect, Component) {}

}  // namespace tyrsk
