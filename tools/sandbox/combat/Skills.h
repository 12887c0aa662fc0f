#pragma once

#include "sandbox/world/Role.h"

namespace config {
struct SkillTmpl;
}

namespace sandbox {

/// The id of a skill is its base id * kLayersOfSkill + its layer.
constexpr int32_t kLayersOfSkill = 100;

struct HeldSkill {
    const config::SkillTmpl* tmpl;
    int32_t proficiency = 0;
    /// How the role cultivates the skill: 0 for not at all, 1 as a main skill, 2 as a secondary skill.
    uint8_t state = 0;
    /// Whether the player has switched on the automatic use of the skill.
    bool isOn = false;
};

std::vector<HeldSkill>& SkillsOf(Role& role);
/// Finds a skill by its full id, no matter at which layer the role has it. Returns null if the role does not have it.
HeldSkill* FindSkill(Role& role, int32_t skillId);
tagSkillMsgInfo RecordOf(Role& role, const HeldSkill& skill);

/// Adds the skill to the role. Returns false if the skill does not exist, or if the role already has it.
bool Learn(Role& role, int32_t skillId);
/// Removes the skill from the role. Returns false if the role does not have it.
bool Forget(Role& role, int32_t skillId);
/// Removes all skills that the role has learnt since its creation. Also cancels the comprehension of a new skill.
void ForgetWhatItLearnt(Role& role);

}  // namespace sandbox
