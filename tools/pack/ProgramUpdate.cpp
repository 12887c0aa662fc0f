#include "pack/ProgramUpdate.h"

#include "Zevrin.CoreModule/Errors.h"
#include "engine/system/Files.h"
#include "gameConfigs/ConfigFilePack.h"
#include "gameConfigs/ConfigFileUnpack.h"
#include "pack/Signature.h"

namespace pack {

using engine::Files;

std::vector<uint8_t> MakeProgramUpdate(const std::string& folder, const std::vector<uint8_t>& privateKey) {
    if (!Files::Exists(folder + "/" + tyrsk::kVersionFile)) {
        throw zevrin::InvalidDataError(folder + " has no file \"version\", so clients would refuse the update");
    }
    std::vector<tyrsk::ConfigPackEntry> entries;
    for (const std::string& path : Files::ListBelow(folder)) {
        entries.push_back({path, Files::ReadAllText(folder + "/" + path)});
    }
    std::vector<uint8_t> pack = tyrsk::WriteConfigPack(entries);
    Sign(pack, privateKey);
    return pack;
}

void UnpackProgramUpdate(const std::string& packFile, const std::string& folder) {
    const tyrsk::ConfigFileUnpack pack(packFile);
    for (const std::string& path : pack.GetFileList()) {
        if (const auto content = pack.TryGetFileBytes(path)) Files::WriteAllBytes(folder + "/" + path, *content);
    }
}

}  // namespace pack
