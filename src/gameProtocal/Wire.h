#pragma once

// All that a message header needs. The codec follows from the declarations (Zevrin.CoreModule/DataCore/DataObject.h).

#include <array>
#include <cstdint>
#include <vector>

#include "Zevrin.CoreModule/CodingHelper.h"

namespace tyrsk {
using zevrin::FixedText;
using zevrin::FixedUtf8;
}  // namespace tyrsk
