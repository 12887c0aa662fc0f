#pragma once

#include "Zevrin.CoreModule/Lifetime.h"
#include "gameCore/world/entity/AbstractBehaviour.h"
#include "gameCore/world/entity/companion/FaBaoCourse.h"

namespace tyrsk {

/// Keeps a companion at or around a unit: its owner without end, an enemy for the time that its FabaoTmpl gives.
class FaBaoBehaviourFollow : public PooledBehaviour<FaBaoBehaviourFollow> {
public:
    using FollowPose = FaBaoCourse::FollowPose;

    /// A unit that is not on the map is logged, and the companion stays where it is.
    static FaBaoBehaviourFollow* Aquire(int32_t focusRoleId);
    void InitStand(int32_t targetId);

    /// The angle at which that fraction of the way round an ellipse with radii `a` and `b` has been covered.
    static float AngleAtArcFraction(float a, float b, float fraction);

private:
    bool OnEnter() override;
    bool OnUpdate(float dt) override;
    /// Spaces the owner's companions of one type evenly round their orbit. False when it has none.
    bool TakePlaceInOrbit();

    FaBaoCourse course;
    int32_t targetActorId = 0;
    Ref<CEntity> targetEntity;
    float angle = 0;
};

}  // namespace tyrsk
