#include "pack/Placement.h"

#include <filesystem>

#include "engine/assets/AssetNames.h"

namespace pack {
namespace {

namespace fs = std::filesystem;

/// Returns the file's folder as it appears in asset names, without "art/" or "builtin/".
fs::path NamedFolder(const SourceFile& file) {
    const bool dropsRoot = file.IsBelow("art") || file.IsBelow("builtin");
    return fs::path(dropsRoot ? file.path.substr(file.path.find('/') + 1) : file.path).parent_path();
}

}  // namespace

Placement Placement::Of(const SourceFile& file, const Product& product) {
    Placement placement{.assetName = product.name};
    fs::path folder = NamedFolder(file);
    if (folder.extension() == ".atlas") {
        placement.inAtlas = true;
        placement.assetName = folder.stem();
        folder = folder.parent_path();
    }

    if (!product.archive.empty()) {
        placement.archive = product.archive;
    } else if (product.builtIn || file.IsBelow("theme") || file.IsBelow("builtin")) {
        placement.assetName = folder / placement.assetName;
        return placement;
    } else if (!file.IsBelow("art")) {
        file.Fail(product.line, "nothing is made from this kind of file in this folder; see docs/content.md");
    } else if (folder.extension() == ".archive") {
        placement.archive = folder.replace_extension();
    } else {
        placement.archive = folder / placement.assetName;
    }

    placement.archive = engine::FoldAssetName(placement.archive);
    if (!engine::IsValidArchiveName(placement.archive)) {
        file.Fail(product.line, "\"" + placement.archive + "\" cannot be the name of an archive");
    }
    return placement;
}

}  // namespace pack
