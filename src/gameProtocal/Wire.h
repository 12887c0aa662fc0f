#pragma once

// Includes what every message header needs. The declarations alone define how messages are encoded (see
// Zevrin.CoreModule/DataCore/DataObject.h). docs/protocol.md explains the names and terms in these headers.

#include <array>
#include <cstdint>
#include <vector>

#include "Zevrin.CoreModule/CodingHelper.h"

namespace tyrsk {
using zevrin::FixedText;
using zevrin::FixedUtf8;
}  // namespace tyrsk
