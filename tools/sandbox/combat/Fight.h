#pragma once

#include <functional>

#include "gameConfigs/tables/SkillTmpl.h"
#include "sandbox/world/Role.h"

namespace sandbox {

/// Seconds since the sandbox began.
double Now();
/// Units never go away, so an action may hold them; it must allow for their having died or left the map.
void After(float seconds, std::function<void()> action);

/// Whether the one may strike the other: both alive, on one map and on different sides.
bool AreFoes(Unit& attacker, Unit& target);
/// Whom the unit is fighting, or null. A unit that has a foe is in the state ES_Combat.
Unit* FoeOf(Unit& unit);
void SetFoe(Unit& unit, Unit* foe);
/// The distance between two centres at which the skill just reaches.
float ReachOf(const config::SkillTmpl& skill, Unit& target);

/// Rolls for a miss and for a critical hit. `power` multiplies the attacker's attack. False for a miss.
bool Strike(Unit& attacker, Unit& target, const config::SkillTmpl& skill, float power);
/// Damage over time, which nothing turns aside.
void Burn(Unit& source, Unit& target, int32_t damage);
/// Gives back a share of the unit's full health and mana.
void Recover(Unit& unit, float health, float mana);
void Kill(Unit& victim, Unit& killer);
/// Stands a dead unit up where it lies, in full health.
void Revive(Unit& unit);

/// A blow is about to fall, whether it hits or not.
struct Attacked {
    Unit& target;
    Unit& attacker;
};

struct Died {
    Unit& victim;
    Unit& killer;
};

}  // namespace sandbox
