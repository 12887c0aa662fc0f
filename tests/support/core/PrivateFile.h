#pragma once

#include <string>

namespace support {

/// Whether only this user and the system's administrators may read the file.
bool IsPrivate(const std::string& path);

}  // namespace support
