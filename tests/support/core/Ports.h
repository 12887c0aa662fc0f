#pragma once

#include <cstdint>

namespace support {

/// Whether a service listens on this numeric address and port.
bool IsPortOpen(const char* address, uint16_t port);

}  // namespace support
