#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "pack/SourceFile.h"

namespace pack {

/// One asset made from a source file.
struct Product {
    struct Reference {
        std::string text;  ///< in the form that engine::AssetReference reads
        int line = 1;
    };

    std::string name;
    std::string kind;  ///< the kind of the stored asset, such as "wav"
    std::vector<uint8_t> bytes;
    int line = 1;                       ///< where the source file defines the asset
    std::string archive;                ///< if empty, the place follows from `builtIn` and the source file's folder
    bool builtIn = false;               ///< stored as a built-in resource, unless `archive` is set
    std::vector<Reference> references;  ///< the other assets that this asset uses
};

/// Creates the assets for one kind of source file. Each step registers itself, in a file below steps/:
///
///     const PackStep kStep("sounds", PackSounds);
///
/// The results are cached. So a step may depend only on the path and the text of the source file, and on its
/// companions, which are the files or folders in `companionPaths`. A step reports a fault with SourceFile::Fail.
class PackStep {
public:
    using Run = std::vector<Product> (*)(const SourceFile& file);

    PackStep(const char* extension, Run run, std::vector<std::string_view> companionPaths = {});

    /// Returns null when files with this extension cannot be packed.
    static Run Find(std::string_view extension);
    static bool IsCompanion(std::string_view extension, std::string_view path);
};

/// Returns a product that contains `text`. Its name is the file's name without the extension.
Product TextProduct(const SourceFile& file, std::string kind, std::string_view text);

}  // namespace pack
