#pragma once

#include "sandbox/world/Role.h"

namespace sandbox {

/// The progress of a role's breakthrough: `role.State<Ascent>()`.
struct Ascent {
    uint8_t plan = 0;
    /// The `EBLT_` code of the tribulation that the role still has to pass, or 0.
    uint8_t owed = 0;
};

/// Raises the role to the next realm and notifies the client.
void BreakThrough(Role& role);
/// Starts the thunder tribulation. If this is not possible, answers with an error.
void CallThunder(Role& role);

}  // namespace sandbox
