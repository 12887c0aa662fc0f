#pragma once

#include <cstdint>

#include "gameProtocal/tyrsk/SkillRecords.h"

namespace tyrsk {

/// One skill of a role, as SkillRegion stores it.
struct tagSkillMsgInfoExtend {
    /// The values of `skillState`.
    static constexpr int32_t kComprehending = 0;
    static constexpr int32_t kHeld = 1;

    tyrsk::tagSkillMsgInfo tagSkillMsgInfo;
    int32_t skillState = kComprehending;
    int32_t skillLevel = 0;
};

}  // namespace tyrsk
