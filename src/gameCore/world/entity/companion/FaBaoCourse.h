#pragma once

#include <cstdint>

#include "engine/scene/Math.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

class CEntity;

/// The half of a companion's FabaoTmpl that holds for a target: there is one for its owner and one for enemies.
/// The defaults, which keep the companion still, stand in for a missing template.
struct FaBaoCourse {
    enum class FollowPose : int32_t { None, Stay, Ellipse, Roll };
    enum class FabaoMoveType : int32_t { Teleport, Bezier, Line, Curve };
    static constexpr float kEndless = -1;

    static FaBaoCourse Toward(const CEntity& companion, int32_t targetActorId);
    /// Null, with an error logged, when the unit is not on the map.
    static CEntity* FindTarget(int32_t targetActorId);

    FollowPose followPose = FollowPose::None;
    /// In x and z: the radii of the orbit, or the offset from the target. A flight ends within x of the target.
    Vec3 followDistances{0};
    /// Radians a second.
    float followSpeed = 0;
    float followTime = kEndless;
    /// The effect point of the target.
    int32_t followIdx = -1;
    /// The body scale at the target.
    float size = 1;
    FabaoMoveType moveType = FabaoMoveType::Teleport;
    /// Of the flight.
    float duration = 0;
};

}  // namespace tyrsk
