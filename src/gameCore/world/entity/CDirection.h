#pragma once

#include <cstdint>

#include "engine/scene/Math.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// The compass of the ground plane (+x right, +z up), counter-clockwise from Up.
enum class CDirection : int32_t { None = -1, Up, UpLeft, Left, DownLeft, Down, DownRight, Right, UpRight };

/// The conversions from a direction throw for a value that is none of the above.
class CDirectionHelper {
public:
    static constexpr float tan22_5 = 0.41421357f;
    static constexpr float tan67_5 = 2.4142137f;
    static constexpr float SIN_45 = 0.70710677f;
    static constexpr float COS_45 = 0.70710677f;

    /// The nearest direction; None for the zero vector. A tie goes to the one nearer the x axis.
    static CDirection ConvertValue(float x, float z);
    /// Degrees clockwise from +z; 0 for None.
    static float ConvertToAngle(CDirection d);
    /// Lays a figure on the ground plane, head to +z. Down is Up mirrored: these two are a unit's only facings.
    static const Quat& ConvertToRotation3D(CDirection d);
    static Vec3 ConvertToV3Value(CDirection d);
};

}  // namespace tyrsk
