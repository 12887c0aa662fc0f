#pragma once

#include <cstdint>
#include <vector>

#include "engine/scene/Math.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// The target of one use of a skill.
struct SkillCastParam {
    /// The rotation that means "no direction".
    static constexpr Quat kNoDirection{0, 0, 0, 0};
    static const SkillCastParam Empty;

    SkillCastParam() = default;
    SkillCastParam(int32_t targetUnitId, const Vec3& targetPoint, const Quat& targetDirection)
        : targetUnitId(targetUnitId), targetPoint(targetPoint), targetDirection(targetDirection) {}
    bool operator==(const SkillCastParam&) const = default;

    int32_t targetUnitId = 0;
    std::vector<int32_t> otherTargetUnitId;
    Vec3 targetPoint{};
    std::vector<Vec3> otherTargetPoints;
    Quat targetDirection = kNoDirection;
    /// The serial number of the bag item that the cast consumes; 0 for none.
    int64_t consumeItem = 0;
    bool isAutoFightCast = false;
};

inline const SkillCastParam SkillCastParam::Empty{};

}  // namespace tyrsk
