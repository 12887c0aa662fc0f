#include "pack/ProgramUpdate.h"

#include "engine/system/Files.h"
#include "gameConfigs/ConfigFilePack.h"
#include "pack/Signature.h"

namespace pack {

std::vector<uint8_t> MakeProgramUpdate(const std::string& folder, const std::vector<uint8_t>& privateKey) {
    std::vector<tyrsk::ConfigPackEntry> entries;
    for (const std::string& path : engine::Files::ListBelow(folder)) {
        entries.push_back({path, engine::Files::ReadAllText(folder + "/" + path)});
    }
    std::vector<uint8_t> pack = tyrsk::WriteConfigPack(entries);
    Sign(pack, privateKey);
    return pack;
}

}  // namespace pack
