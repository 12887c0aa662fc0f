#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Math.h"
#include "gameBase/Prelude.h"

namespace engine {
class Animator;
}

namespace tyrsk {

/// The marker that flashes where the player touched or right-clicked the ground.
class TargetPoint : public Component {
public:
    /// Created on first use and kept across maps. Null when its layout is missing.
    static TargetPoint* Instance();

    void Show(const Vec3& pos);

    /// The maximum number of seconds for which the marker is visible.
    float showTime = 1;

private:
    void OnCreate() override;
    void OnUpdate() override;

    Ref<Animator> animator;
    float timeCount = 0;
};

}  // namespace tyrsk
