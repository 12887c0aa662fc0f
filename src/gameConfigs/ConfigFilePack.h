#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace tyrsk {

struct ConfigPackEntry {
    std::string name;     // with extension; may hold folders separated by "/"
    std::string content;  // text or any other bytes
};

/// Makes a pack that ConfigFileUnpack reads. Throws ArgumentError when the names do not fit the 32 KiB header.
std::vector<uint8_t> WriteConfigPack(const std::vector<ConfigPackEntry>& entries);

}  // namespace tyrsk
