#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace pack {

/// Returns the private signing key in this file. Creates the file if it does not exist.
std::vector<uint8_t> LoadOrMakeKey(const std::string& path);

/// Appends the signature that clients check before they use a pack.
void Sign(std::vector<uint8_t>& pack, const std::vector<uint8_t>& privateKey);

}  // namespace pack
