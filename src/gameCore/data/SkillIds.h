#pragma once

#include "gameCore/data/regions/SkillRegion.h"

namespace tyrsk {

/// Removes the layer from a full skill id. Cooldowns, SkillShow and the skill bar use this short id.
constexpr int32_t ShortId(int32_t skillId) {
    return skillId / SkillRegion::kLevelsPerSkill;
}

constexpr int32_t LayerOf(int32_t skillId) {
    return skillId % SkillRegion::kLevelsPerSkill;
}

/// The full id of the skill's first layer, which is used to learn and activate the skill.
constexpr int32_t FirstLayerOf(int32_t shortId) {
    return shortId * SkillRegion::kLevelsPerSkill + 1;
}

}  // namespace tyrsk
