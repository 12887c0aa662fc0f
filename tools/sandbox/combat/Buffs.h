#pragma once

#include "sandbox/world/Unit.h"

namespace sandbox {

/// For the time that its BuffTmpl gives; a buff that the unit has already begins anew.
void AddBuff(Unit& unit, int32_t buffId, Unit& source);
void ClearBuffs(Unit& unit);

}  // namespace sandbox
