#include "engine/system/CredentialStore.h"

#include <utility>

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Logger.h"
#include "engine/system/Crypto.h"
#include "engine/system/FileLock.h"
#include "engine/system/Files.h"
#include "engine/system/Platform.h"
#include "engine/system/TextStore.h"

namespace engine {
namespace {

using namespace zevrin;

struct CredentialFile : Singleton<CredentialFile> {
    CredentialFile() {
        try {
            store = Read();
        } catch (const IOError& error) {
            Logger::Warn(error.what());
        }
    }

    TextStore Read() {
        key = Files::Exists(keyPath) ? Files::ReadAllBytes(keyPath) : Crypto::Bytes();
        const auto plain = Files::Exists(path) ? Crypto::Decrypt(key, Files::ReadAllBytes(path)) : std::nullopt;
        return plain ? TextStore::Parse(AsText(*plain)) : TextStore();
    }

    void Replace(TextStore next, bool alsoThoseOfOthers) {
        const TextStore before = std::exchange(store, std::move(next));
        try {
            const FileLock lock(keyPath);
            const TextStore shared = Read();
            if (shared == store || (shared != before && !alsoThoseOfOthers)) return;
            if (key.size() != Crypto::kKeyBytes) {
                key = Crypto::RandomBytes(Crypto::kKeyBytes);
                Files::WriteAllBytes(keyPath, key, Files::Access::OwnerOnly);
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
    TextStore next = CredentialFile::Instance().store;
    next.Set(name, secret);
    CredentialFile::Instance().Replace(std::move(next), true);
}

void CredentialStore::Remove(std::string_view name) {
    TextStore next = CredentialFile::Instance().store;
    next.Remove(name);
    CredentialFile::Instance().Replace(std::move(next), false);
}

}  // namespace engine
