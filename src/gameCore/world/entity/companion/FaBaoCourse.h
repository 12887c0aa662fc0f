#pragma once

#include <cstdint>

#include "engine/scene/Math.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

class CEntity;

/// The values of a companion's FabaoTmpl for one target. The template has some values for the companion's owner, and
/// others for enemies.
struct FaBaoCourse {
    enum class FollowPose : int32_t { None, Stay, Ellipse, Roll };
    enum class FabaoMoveType : int32_t { Teleport, Bezier, Line, Curve };
    static constexpr float kEndless = -1;

    static FaBaoCourse Toward(const CEntity& companion, int32_t targetActorId);
    /// Returns null and logs an error when the unit is not on the map.
    static CEntity* FindTarget(int32_t targetActorId);

    FollowPose followPose = FollowPose::None;
    /// x and z are the radii of the orbit, or the offset from the target. A flight along a curve ends early
    /// when the distance to the target is `x` or less.
    Vec3 followDistances{0};
    /// Radians per second.
    float followSpeed = 0;
    float followTime = kEndless;
    /// Where the companion stays at the target: 2 is the target's top, 1 its middle, and any other value its feet.
    int32_t followIdx = -1;
    /// The body scale at the target.
    float size = 1;
    FabaoMoveType moveType = FabaoMoveType::Teleport;
    /// Seconds that the flight takes.
    float duration = 0;
};

}  // namespace tyrsk
