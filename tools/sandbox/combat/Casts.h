#pragma once

#include "gameConfigs/tables/SkillTmpl.h"
#include "sandbox/world/Unit.h"

namespace sandbox {

constexpr int32_t kNormalAttack = 1000101, kCatchSkill = 1026901;

/// Which of the three a skill uses depends on its `skillTarget`.
struct Aim {
    Unit* target = nullptr;
    Point point{};
    Point direction{};
};

/// Seconds until the unit may cast the skill again.
float CooldownLeft(Unit& caster, const config::SkillTmpl& skill);
/// Pays for the skill and lets it take its course. It checks nothing.
void Cast(Unit& caster, const config::SkillTmpl& skill, const Aim& aim);
/// One step of a unit that the server steers: nearer to the foe, or a cast when it is in reach and ready.
void Pursue(Unit& attacker, Unit& foe, const config::SkillTmpl& skill);

/// A skill that is no channel has taken effect.
struct SkillLanded {
    Unit& caster;
    const config::SkillTmpl& skill;
};

/// A channel has run its whole time.
struct ChannelFinished {
    Unit& caster;
    const config::SkillTmpl& skill;
};

}  // namespace sandbox
