#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace tyrsk {

struct ConfigPackEntry {
    std::string name;     // with extension; may contain folders, separated by "/"
    std::string content;  // text or binary data
};

/// Creates a pack for ConfigFileUnpack. Throws ArgumentError when the names do not fit into the header of 32 KiB.
std::vector<uint8_t> WriteConfigPack(const std::vector<ConfigPackEntry>& entries);

}  // namespace tyrsk
