#pragma once

#include <cstdint>

#include "gameProtocal/tyrsk/SkillRecords.h"

namespace tyrsk {

/// A learned skill as DataCache lists it. Not on the wire.
struct tagSkillMsgInfoExtend {
    tyrsk::tagSkillMsgInfo tagSkillMsgInfo{};
    int32_t skillState = 0;
    int32_t skillLevel = 0;
};

}  // namespace tyrsk
