#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace pack {

/// Packs all files below `folder` as the signed program update that clients install over their own folder.
std::vector<uint8_t> MakeProgramUpdate(const std::string& folder, const std::vector<uint8_t>& privateKey);

}  // namespace pack
