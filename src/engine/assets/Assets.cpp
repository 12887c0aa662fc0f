#include "engine/assets/Assets.h"

#include "Zevrin.CoreModule/Guarded.h"
#include "engine/assets/AssetNames.h"
#include "engine/assets/Resources.h"
#include "engine/render/Sprite.h"

namespace engine {
namespace {

Asset SpriteOf(const SpriteAtlas* atlas, std::string_view name) {
    return atlas ? Asset(std::string(name), atlas->GetSprite(name)) : Asset();
}

bool IsOneAtlas(const Archive& archive) {
    const std::vector<size_t> atlases = archive.IndexesOf(AssetType::Of<SpriteAtlas>());
    return archive.Entries().size() == 1 && atlases.size() == 1 &&
           archive.Entries().front().name == DefaultAssetName(archive.Name());
}

}  // namespace

Asset Assets::Find(std::string_view reference, AssetType type) {
    if (reference.starts_with(AssetReference::kMark)) reference.remove_prefix(1);
    Assets& self = Instance();
    for (auto [match, end] = self.found.equal_range(reference); match != end; ++match) {
        if (match->second.Is(type)) return match->second;
    }

    Asset asset;
    zevrin::Guarded(reference, [&] { asset = self.Resolve(reference, type); });
    if (asset) self.found.emplace(reference, asset);
    return asset;
}

Asset Assets::Resolve(std::string_view text, AssetType type) const {
    const AssetReference reference = AssetReference::Parse(text);
    const bool maybeSprite = type.Accepts(AssetType::Of<Sprite>());
    if (reference.archive == text) {
        if (Asset resource = Resources::Load(text, type)) return resource;
    } else if (const auto atlas = maybeSprite ? Resources::Load<SpriteAtlas>(reference.archive) : nullptr) {
        return SpriteOf(atlas.get(), reference.asset);
    }

    const ArchivePtr archive = archiveSource ? archiveSource(FoldAssetName(reference.archive)) : nullptr;
    if (!archive) return {};
    if (maybeSprite && atlasSource && IsOneAtlas(*archive)) {
        return SpriteOf(atlasSource(archive->Name()).get(), reference.asset);
    }
    return archive->Load(reference.asset, type);
}

void Assets::ReleaseUnused() {
    std::erase_if(Instance().found, [](const auto& entry) { return !entry.second.HasOtherHolders(); });
}

void Assets::SetArchiveSource(ArchiveSource source) {
    Instance().archiveSource = std::move(source);
}

void Assets::SetAtlasSource(AtlasSource source) {
    Instance().atlasSource = std::move(source);
}

}  // namespace engine
