#include "pack/Signature.h"

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Strings.h"
#include "engine/system/Crypto.h"
#include "engine/system/Files.h"

namespace pack {

namespace Crypto = engine::Crypto;
using engine::Files;

std::vector<uint8_t> LoadOrMakeKey(const std::string& path) {
    if (!Files::Exists(path)) {
        Files::WriteAllText(path, Crypto::ToHex(Crypto::RandomBytes(Crypto::kKeyBytes)), Files::Access::OwnerOnly);
    }
    const auto key = Crypto::FromHex(zevrin::Trim(Files::ReadAllText(path)));
    if (!key || key->size() != Crypto::kKeyBytes) throw zevrin::InvalidDataError(path + " holds no signing key");
    return *key;
}

void Sign(std::vector<uint8_t>& pack, const std::vector<uint8_t>& privateKey) {
    const auto signature = Crypto::Sign(privateKey, pack);
    pack.insert(pack.end(), signature.begin(), signature.end());
}

}  // namespace pack
