#pragma once

#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// The small stick that appears over a skill button while the skill is aimed. `p` is in the button's own space.
class SkillJoyStick : public Component {
public:
    /// Gives the deflection as a fraction of the radius, at most 1 long.
    Vec2 ShowPosition(Vec2 p);
    /// Gives the unit vector.
    Vec2 ShowDiretion(Vec2 p) { return Show(Normalized(p)); }
    void Hide() { SetActive(false); }

    /// The radius.
    float areaSize = 100;
    Ref<Node> rocker;

private:
    Vec2 Show(Vec2 deflection);
};

}  // namespace tyrsk
