#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Math.h"
#include "gameBase/Prelude.h"

namespace engine {
class Animator;
}

namespace tyrsk {

/// The marker that flashes where the player touched the ground.
class TargetPoint : public Component {
public:
    /// Made on first use and kept across maps; null when its template is missing.
    static TargetPoint* Instance();

    void Show(const Vec3& pos);

    /// The longest that it stays, in seconds.
    float showTime = 1;

private:
    void OnCreate() override;
    void OnUpdate() override;

    Ref<Animator> animator;
    float timeCount = 0;
};

}  // namespace tyrsk
