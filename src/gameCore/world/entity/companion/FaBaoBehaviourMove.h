#pragma once

#include "Zevrin.CoreModule/Lifetime.h"
#include "gameCore/world/entity/AbstractBehaviour.h"
#include "gameCore/world/entity/companion/FaBaoCourse.h"

namespace tyrsk {

/// Moves a companion to the position of a unit, along a cubic curve or by a jump, and changes the companion's size.
class FaBaoBehaviourMove : public PooledBehaviour<FaBaoBehaviourMove> {
public:
    using FabaoMoveType = FaBaoCourse::FabaoMoveType;

    FaBaoBehaviourMove() : PooledBehaviour(kMove) {}

    /// If the unit is not on the map, logs an error and ends the flight at once.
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
    /// The side to which a Bezier flight curves: 1 or -1.
    float symbol = 1;
    FaBaoCourse course;
    /// The progress from 0 to 1 on a curve. For Teleport, the seconds since the start.
    float t = 0;
    bool hasCourse = false;
    int32_t targetActorId = 0;
    Ref<CEntity> targetEntity;
};

}  // namespace tyrsk
