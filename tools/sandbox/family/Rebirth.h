#pragma once

#include "sandbox/world/Role.h"

namespace tyrsk {
struct CreateForceRoleData;
}

namespace sandbox {

/// Shows the player the record of the leader's life, and waits for the choice of the next. `cause` is an `EADT_` value.
void EndLife(Role& leader, uint8_t cause);
/// What the roots and talents cost.
int32_t MeritFor(const CreateForceRoleData& choices);
uint8_t RebirthsOf(Role& leader);
/// Back to the first level.
void CultivateAnew(Role& role);

}  // namespace sandbox
