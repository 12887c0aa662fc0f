#include "engine/system/CredentialStore.h"

#include <utility>

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Logger.h"
#include "engine/system/Crypto.h"
#include "engine/system/Files.h"
#include "engine/system/Platform.h"
#include "engine/system/SaveQueue.h"
#include "engine/system/TextStore.h"

namespace engine {
namespace {

using namespace zevrin;

/// The two files. Another thread uses a copy of this to save them.
struct CredentialFiles {
    Crypto::Bytes ReadKey() const { return Files::Exists(keyPath) ? Files::ReadAllBytes(keyPath) : Crypto::Bytes(); }

    TextStore Read(const Crypto::Bytes& key) const {
        const auto plain = Files::Exists(path) ? Crypto::Decrypt(key, Files::ReadAllBytes(path)) : std::nullopt;
        return plain ? TextStore::Parse(AsText(*plain)) : TextStore();
    }

    void Replace(const TextStore& before, const TextStore& next, bool alsoThoseOfOthers) const {
        Crypto::Bytes key = ReadKey();
        const TextStore shared = Read(key);
        if (shared == next || (shared != before && !alsoThoseOfOthers)) return;
        if (key.size() != Crypto::kKeyBytes) {
            key = Crypto::RandomBytes(Crypto::kKeyBytes);
            Files::WriteAllBytes(keyPath, key, Files::Access::OwnerOnly);
        }
        Files::WriteAllBytes(path, Crypto::Encrypt(key, AsBytes(next.ToText())), Files::Access::OwnerOnly);
    }

    std::string path = Files::Resolve(Platform::Instance().configFolder + "/credentials");
    std::string keyPath = Files::Resolve(Platform::Instance().dataFolder + "/credentials.key");
};

struct Credentials : Singleton<Credentials> {
    Credentials() {
        try {
            store = files.Read(files.ReadKey());
        } catch (const IOError& error) {
            Logger::Warn(error.what());
        }
    }

    void Replace(TextStore next, bool alsoThoseOfOthers) {
        const TextStore before = std::exchange(store, std::move(next));
        SaveQueue::Instance().Add(files.keyPath, [files = files, before, next = store, alsoThoseOfOthers] {
            files.Replace(before, next, alsoThoseOfOthers);
        });
    }

    const CredentialFiles files;
    TextStore store;
};

}  // namespace

std::string CredentialStore::Get(std::string_view name) {
    return Credentials::Instance().store.Get(name);
}

void CredentialStore::Set(std::string_view name, std::string_view secret) {
    TextStore next = Credentials::Instance().store;
    next.Set(name, secret);
    Credentials::Instance().Replace(std::move(next), true);
}

void CredentialStore::Remove(std::string_view name) {
    TextStore next = Credentials::Instance().store;
    next.Remove(name);
    Credentials::Instance().Replace(std::move(next), false);
}

}  // namespace engine
