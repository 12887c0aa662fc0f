#include "engine/assets/AssetKind.h"

#include <map>

#include "Zevrin.CoreModule/Errors.h"
#include "engine/audio/AudioClip.h"

namespace engine {
namespace {

auto& Kinds() {
    static std::map<std::string, const AssetKindBase*, std::less<>> kinds;
    return kinds;
}

const AssetKind<TextAsset> kTexts({"txt", "json", "bytes"}, [](const ArchiveEntry& entry, Archive&) {
    return std::make_shared<TextAsset>(std::string(entry.Text()));
});

const AssetKind<AudioClip> kSounds({"wav"}, [](const ArchiveEntry& entry, Archive&) {
    return AudioClip::FromWav(entry.name, entry.bytes);
});

}  // namespace

AssetKindBase::AssetKindBase(std::initializer_list<const char*> kinds, AssetType type, Decoder decode)
    : type(type), decode(std::move(decode)) {
    for (const std::string kind : kinds) {
        if (!Kinds().emplace(kind, this).second) throw zevrin::InvalidOperationError("two asset kinds named " + kind);
    }
}

const AssetKindBase* AssetKindBase::Find(std::string_view kind) {
    const auto found = Kinds().find(kind);
    return found == Kinds().end() ? nullptr : found->second;
}

}  // namespace engine
