#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace pack {

/// Packs all files below `folder` as the signed program update that clients install over their own folder. Throws when
/// the folder has no file `version`.
std::vector<uint8_t> MakeProgramUpdate(const std::string& folder, const std::vector<uint8_t>& privateKey);
/// Writes the files of a program update to `folder`.
void UnpackProgramUpdate(const std::string& packFile, const std::string& folder);

}  // namespace pack
