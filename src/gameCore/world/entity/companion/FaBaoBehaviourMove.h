#pragma once

#include "Zevrin.CoreModule/Lifetime.h"
#include "gameCore/world/entity/AbstractBehaviour.h"
#include "gameCore/world/entity/companion/FaBaoCourse.h"

namespace tyrsk {

/// Flies a companion along a cubic curve to where a unit stands, growing or shrinking it on the way.
class FaBaoBehaviourMove : public PooledBehaviour<FaBaoBehaviourMove> {
public:
    using FabaoMoveType = FaBaoCourse::FabaoMoveType;

    FaBaoBehaviourMove() : PooledBehaviour(kMove) {}

    /// A unit that is not on the map is logged, and the flight ends at once.
    void InitMove(int32_t targetId);

private:
    bool OnEnter() override;
    bool OnUpdate(float dt) override;
    void OnExit() override;

    void PlaceControlPoints();
    bool Teleport(float dt);
    bool Fly(float dt);

    Vec3 startPoint{0}, controlPoint1{0}, controlPoint2{0}, endPoint{0};
    Vec3 curPosition{0};
    /// The side to which a Bezier flight swings out: 1 or -1.
    float symbol = 1;
    FaBaoCourse course;
    /// 0 to 1 along a curve; seconds for Teleport.
    float t = 0;
    bool hasCourse = false;
    int32_t targetActorId = 0;
    Ref<CEntity> targetEntity;
};

}  // namespace tyrsk
