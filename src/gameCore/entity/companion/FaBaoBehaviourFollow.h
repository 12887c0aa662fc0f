#pragma once

#include "Zevrin.CoreModule/Lifetime.h"
#include "engine/scene/Math.h"
#include "gameCore/entity/AbstractBehaviour.h"

namespace tyrsk {

/// Keeps a companion at or around a unit: its owner without end, an enemy for the time that its FabaoTmpl gives.
class FaBaoBehaviourFollow : public PooledBehaviour<FaBaoBehaviourFollow> {
public:
    enum class FollowPose : int32_t { None, Stay, Ellipse, Roll };

    /// A unit that is not on the map is logged, and the companion stays where it is.
    static FaBaoBehaviourFollow* Aquire(int32_t focusRoleId);
    void InitStand(int32_t targetId);

    /// The angle at which that fraction of the way round an ellipse with radii `a` and `b` has been covered.
    static float AngleAtArcFraction(float a, float b, float fraction);

private:
    static constexpr float kEndless = -1;

    bool OnEnter() override;
    bool OnUpdate(float dt) override;
    void ReadTemplate();

    Vec3 followDistances{0};
    FollowPose followPose = FollowPose::None;
    float followTime = kEndless;
    /// Radians a second.
    float followSpeed = 0;
    /// The effect point of the target.
    int32_t followIdx = -1;
    float size = 1;
    int32_t targetActorId = 0;
    Ref<CEntity> targetEntity;
    float angle = 0;
};

}  // namespace tyrsk
