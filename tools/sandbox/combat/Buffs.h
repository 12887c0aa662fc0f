#pragma once

#include "sandbox/world/Unit.h"

namespace sandbox {

/// Adds a buff for the time given by its BuffTmpl. If the unit already has the buff, its time starts again. Does
/// nothing to a dead unit.
void AddBuff(Unit& unit, int32_t buffId, Unit& source);
void ClearBuffs(Unit& unit);

}  // namespace sandbox
