#pragma once

#include "sandbox/world/Role.h"

namespace sandbox {

/// `category` is 1 to 7. A full grade leads to the next, as far as LifeProfessionInfo goes.
void GainProfessionExp(Role& role, int32_t category, int32_t amount);

}  // namespace sandbox
