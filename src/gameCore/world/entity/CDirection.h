#pragma once

#include <cstdint>

#include "engine/scene/Math.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// The eight directions on the ground plane (+x is right, +z is up), counter-clockwise from Up.
enum class CDirection : int32_t { None = -1, Up, UpLeft, Left, DownLeft, Down, DownRight, Right, UpRight };

/// Conversions from a CDirection throw for a value outside the enum.
class CDirectionHelper {
public:
    static constexpr float tan22_5 = 0.41421357f;
    static constexpr float tan67_5 = 2.4142137f;
    static constexpr float SIN_45 = 0.70710677f;
    static constexpr float COS_45 = 0.70710677f;

    /// Returns the nearest direction, or None for the zero vector. Exactly between two directions, returns the one
    /// nearer to the x axis.
    static CDirection ConvertValue(float x, float z);
    /// Degrees clockwise from +z; 0 for None.
    static float ConvertToAngle(CDirection d);
    /// For Up and Down, returns the rotation that lays a figure on the ground plane with its head toward +z. Down also
    /// mirrors the figure. CEntity::SetDirection replaces the other rotations with one of these two.
    static const Quat& ConvertToRotation3D(CDirection d);
    static Vec3 ConvertToV3Value(CDirection d);
};

}  // namespace tyrsk
