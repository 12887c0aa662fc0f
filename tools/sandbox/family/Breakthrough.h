#pragma once

#include "sandbox/world/Role.h"

namespace sandbox {

/// How far a role's breakthrough has come: `role.State<Ascent>()`.
struct Ascent {
    uint8_t plan = 0;
    /// The tribulation that it still owes, as a kind of checkpoint; 0 for none.
    uint8_t owed = 0;
};

/// Takes the role into the next realm, and says so.
void BreakThrough(Role& role);
/// Begins the thunder tribulation of a role that owes it, or refuses.
void CallThunder(Role& role);

}  // namespace sandbox
