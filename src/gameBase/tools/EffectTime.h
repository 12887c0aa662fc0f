#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace engine {
class Animator;
}

namespace tyrsk {

/// Sets the playback speed of all animators of an effect.
class EffectTime : public Component {
public:
    void SetPlaySpeed(float speed);

    float duration = 1;
    float bindTargetTime = 1;
    std::vector<Ref<Animator>> animators;

private:
    float playSpeed = 1;
};

/// For an effect that follows a unit: `duration` is when the effect ends, and `bindTargetTime` when it stops following
/// the unit. Both in seconds after its start.
class EffectTimeAdjust : public Component {
public:
    float duration = 0;
    float bindTargetTime = 1;
};

}  // namespace tyrsk
