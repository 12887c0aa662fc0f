#include "support/core/PrivateFile.h"

#include <filesystem>

namespace support {

bool IsPrivate(const std::string& path) {
    using std::filesystem::perms;
    return std::filesystem::status(path).permissions() == (perms::owner_read | perms::owner_write);
}

}  // namespace support
