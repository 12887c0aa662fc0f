#pragma once

#include "gameCore/data/regions/SkillRegion.h"

namespace tyrsk {

/// A full skill id without its level. Cooldowns, display records and the bar's plans go by it.
constexpr int32_t ShortId(int32_t skillId) {
    return skillId / SkillRegion::kLevelsPerSkill;
}

}  // namespace tyrsk
