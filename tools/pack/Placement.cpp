#include "pack/Placement.h"

#include "Zevrin.CoreModule/Paths.h"
#include "engine/assets/AssetNames.h"

namespace pack {
namespace {

namespace Paths = zevrin::Paths;

constexpr std::string_view kArchiveSuffix = ".archive";

/// Returns the file's folder as it appears in asset names, without "art/" or "builtin/".
std::string NamedFolder(const SourceFile& file) {
    const bool dropsRoot = file.IsBelow("art") || file.IsBelow("builtin");
    return Paths::Parent(dropsRoot ? file.path.substr(file.path.find('/') + 1) : file.path);
}

std::string InFolder(const std::string& folder, const std::string& name) {
    return folder.empty() ? name : folder + "/" + name;
}

}  // namespace

Placement Placement::Of(const SourceFile& file, const Product& product) {
    Placement placement{.assetName = product.name};
    std::string folder = NamedFolder(file);
    if (folder.ends_with(".atlas")) {
        placement.inAtlas = true;
        placement.assetName = Paths::Stem(folder);
        folder = Paths::Parent(folder);
    }

    if (!product.archive.empty()) {
        placement.archive = product.archive;
    } else if (product.builtIn || file.IsBelow("theme") || file.IsBelow("builtin")) {
        placement.assetName = InFolder(folder, placement.assetName);
        return placement;
    } else if (!file.IsBelow("art")) {
        file.Fail(product.line, "nothing is made from this kind of file in this folder; see docs/content.md");
    } else if (folder.ends_with(kArchiveSuffix)) {
        placement.archive = folder.substr(0, folder.size() - kArchiveSuffix.size());
    } else {
        placement.archive = InFolder(folder, placement.assetName);
    }

    placement.archive = engine::FoldAssetName(placement.archive);
    if (!engine::IsValidArchiveName(placement.archive)) {
        file.Fail(product.line, "\"" + placement.archive + "\" cannot be the name of an archive");
    }
    return placement;
}

}  // namespace pack
