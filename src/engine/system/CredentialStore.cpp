#include "engine/system/CredentialStore.h"

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Logger.h"
#include "engine/system/Crypto.h"
#include "engine/system/Files.h"
#include "engine/system/Platform.h"
#include "engine/system/TextStore.h"

namespace engine {
namespace {

using namespace zevrin;

struct CredentialFile : Singleton<CredentialFile> {
    CredentialFile() {
        try {
            if (Files::Exists(keyPath)) key = Files::ReadAllBytes(keyPath);
            if (!Files::Exists(path)) return;
            if (const auto plain = Crypto::Decrypt(key, Files::ReadAllBytes(path))) {
                store = TextStore::Parse(AsText(*plain));
            }
        } catch (const IOError& error) {
            Logger::Warn(error.what());
        }
    }

    void Save() {
        try {
            if (key.size() != Crypto::kKeyBytes) {
                const Crypto::Bytes fresh = Crypto::RandomBytes(Crypto::kKeyBytes);
                Files::WriteAllBytes(keyPath, fresh, Files::Access::OwnerOnly);
                key = fresh;
            }
            Files::WriteAllBytes(path, Crypto::Encrypt(key, AsBytes(store.ToText())), Files::Access::OwnerOnly);
        } catch (const IOError& error) {
            Logger::Warn(error.what());
        }
    }

    const std::string path = Platform::Instance().configFolder + "/credentials";
    const std::string keyPath = Platform::Instance().dataFolder + "/credentials.key";
    Crypto::Bytes key;
    TextStore store;
};

}  // namespace

std::string CredentialStore::Get(std::string_view name) {
    return CredentialFile::Instance().store.Get(name);
}

void CredentialStore::Set(std::string_view name, std::string_view secret) {
    CredentialFile& file = CredentialFile::Instance();
    if (file.store.Set(name, secret)) file.Save();
}

void CredentialStore::Remove(std::string_view name) {
    CredentialFile& file = CredentialFile::Instance();
    if (file.store.Remove(name)) file.Save();
}

}  // namespace engine
