#pragma once

#include "Zevrin.CoreModule/Network/Packet.h"

namespace sandbox {

/// For tests: if set, it is called with each packet that a server of this process sends.
inline void (*wiretap)(const zevrin::Packet& packet) = nullptr;

}  // namespace sandbox
