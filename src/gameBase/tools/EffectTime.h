#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace engine {
class Animator;
}

namespace tyrsk {

/// Sets the speed of a whole effect at once.
class EffectTime : public Component {
public:
    void SetPlaySpeed(float speed);

    float duration = 1;
    float bindTargetTime = 1;
    std::vector<Ref<Animator>> animators;

private:
    float playSpeed = 1;
};

/// Tells the effect manager how many seconds after its start a timed effect ends, and lets go of its target.
class EffectTimeAdjust : public Component {
public:
    float duration = 0;
    float bindTargetTime = 1;
};

}  // namespace tyrsk
