#include "engine/assets/Resources.h"

#include <utility>

#include "Zevrin.CoreModule/Guarded.h"
#include "engine/assets/AssetKind.h"
#include "engine/layout/LayoutLibrary.h"
#include "engine/layout/LayoutTemplate.h"
#include "engine/system/Platform.h"

namespace engine {
namespace {

const AssetKind<LayoutTemplate> kLayouts({"xml"}, [](const ArchiveEntry& entry, Archive&) {
    Resources::AddSharedLayouts();
    return std::make_shared<LayoutTemplate>(entry.source, entry.Text());
});

}  // namespace

Archive& Resources::Opened() {
    if (!archive) {
        archive = std::make_shared<Archive>(kFileName, std::vector<ArchiveEntry>());
        zevrin::Guarded("built-in resources",
                        [this] { archive = Archive::Open(Platform::Instance().assetFolder + "/" + kFileName); });
    }
    return *archive;
}

Asset Resources::Load(std::string_view path, AssetType type) {
    Asset asset;
    zevrin::Guarded(path, [&] { asset = Instance().Opened().LoadNamed(path, type); });
    return asset;
}

const std::vector<ArchiveEntry>& Resources::Entries() {
    return Instance().Opened().Entries();
}

void Resources::AddSharedLayouts() {
    if (std::exchange(Instance().sharedLayoutsAdded, true)) return;
    for (const ArchiveEntry& entry : Entries()) {
        if (entry.kind != kSharedLayoutKind) continue;
        zevrin::Guarded(entry.source, [&] { LayoutLibrary::Instance().Add(entry.source, entry.Text()); });
    }
}

}  // namespace engine
