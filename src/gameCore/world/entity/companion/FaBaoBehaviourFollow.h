#pragma once

#include "Zevrin.CoreModule/Lifetime.h"
#include "gameCore/world/entity/AbstractBehaviour.h"
#include "gameCore/world/entity/companion/FaBaoCourse.h"

namespace tyrsk {

/// Lets a companion stay near a unit or circle around it. For the owner, this has no time limit. For an enemy, it ends
/// after the `enemyFollowTime` in the companion's FabaoTmpl, unless that time is negative.
class FaBaoBehaviourFollow : public PooledBehaviour<FaBaoBehaviourFollow> {
public:
    using FollowPose = FaBaoCourse::FollowPose;

    /// If the unit is not on the map, logs an error, and the companion stays where it is.
    static FaBaoBehaviourFollow* Aquire(int32_t focusRoleId);
    void InitStand(int32_t targetId);

    /// Returns the angle at which an arc covers `fraction` of the perimeter of an ellipse with radii `a` and `b`.
    static float AngleAtArcFraction(float a, float b, float fraction);

private:
    bool OnEnter() override;
    bool OnUpdate(float dt) override;
    /// Places this companion on the orbit, according to its position among the owner's companions of its type. Returns
    /// false when there is no owner, or when the owner has no companion of this type.
    bool TakePlaceInOrbit();

    FaBaoCourse course;
    int32_t targetActorId = 0;
    Ref<CEntity> targetEntity;
    /// The companion's number among its owner's companions of the same type, divided by their count. 0 until
    /// TakePlaceInOrbit sets it.
    float place = 0;
    /// The angle on the orbit when Time::RealPrecise was 0, in radians. OnUpdate adds the rotation since then.
    double startAngle = 0;
};

}  // namespace tyrsk
