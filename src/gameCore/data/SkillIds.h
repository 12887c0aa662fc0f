#pragma once

#include "gameCore/data/regions/SkillRegion.h"

namespace tyrsk {

/// A full skill id without its layer. Cooldowns, display records and the bar's plans go by it.
constexpr int32_t ShortId(int32_t skillId) {
    return skillId / SkillRegion::kLevelsPerSkill;
}

constexpr int32_t LayerOf(int32_t skillId) {
    return skillId % SkillRegion::kLevelsPerSkill;
}

/// The full id under which a skill is learnt and activated.
constexpr int32_t FirstLayerOf(int32_t shortId) {
    return shortId * SkillRegion::kLevelsPerSkill + 1;
}

}  // namespace tyrsk
