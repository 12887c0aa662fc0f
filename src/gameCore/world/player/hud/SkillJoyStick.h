#pragma once

#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// The small stick over a skill button while the player aims the skill. `p` is in the button's own space.
class SkillJoyStick : public Component {
public:
    /// Shows the stick at `p`, or at the edge if `p` is outside. Returns its position as a fraction of the radius.
    Vec2 ShowPosition(Vec2 p);
    /// Shows the stick at the edge, in the direction of `p`, and returns that direction.
    Vec2 ShowDiretion(Vec2 p) { return Show(Normalized(p)); }
    void Hide() { SetActive(false); }

    /// The radius of the stick's area.
    float areaSize = 100;
    Ref<Node> rocker;

private:
    Vec2 Show(Vec2 deflection);
};

}  // namespace tyrsk
