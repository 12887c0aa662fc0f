#pragma once

#include "sandbox/world/Role.h"

namespace config {
struct SkillTmpl;
}

namespace sandbox {

/// A full skill id is the base id times this, plus the layer.
constexpr int32_t kLayersOfSkill = 100;

struct HeldSkill {
    const config::SkillTmpl* tmpl;
    int32_t proficiency = 0;
    /// How it is cultivated; 0 for not at all.
    uint8_t state = 0;
    /// Of a switch skill.
    bool isOn = false;
};

std::vector<HeldSkill>& SkillsOf(Role& role);
/// Takes a full id, and finds the skill at whatever layer. Null when the role lacks it.
HeldSkill* FindSkill(Role& role, int32_t skillId);
tagSkillMsgInfo RecordOf(Role& role, const HeldSkill& skill);

/// False when there is no such skill, or the role has it already.
bool Learn(Role& role, int32_t skillId);
/// False when the role lacks it.
bool Forget(Role& role, int32_t skillId);
/// All but the skills that a role begins with, and what it is studying.
void ForgetWhatItLearnt(Role& role);

}  // namespace sandbox
