#include "gameBase/tools/EffectTime.h"

#include "engine/anim/Animator.h"
#include "engine/scene/Declare.h"

namespace tyrsk {

COMPONENT(EffectTime, Component) {
    FIELD(duration, bindTargetTime);
    OPTIONAL(animators);
}

COMPONENT(EffectTimeAdjust, Component) {
    FIELD(duration, bindTargetTime);
}

void EffectTime::SetPlaySpeed(float speed) {
    if (speed == playSpeed) return;
    playSpeed = speed;
    for (const Ref<Animator>& animator : animators) {
        if (animator) animator->speed = speed;
    }
}

}  // namespace tyrsk
