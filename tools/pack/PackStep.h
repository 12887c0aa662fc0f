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
        std::string text;  ///< as engine::AssetReference reads it
        int line = 1;
    };

    std::string name;
    std::string kind;  ///< the engine::AssetKind that reads the bytes
    std::vector<uint8_t> bytes;
    int line = 1;                       ///< where the source defines it
    std::string archive;                ///< empty: where the file lies decides
    bool builtIn = false;               ///< a built-in resource, wherever the file lies
    std::vector<Reference> references;  ///< the assets that it needs
};

/// Makes the assets of one kind of source file. A step registers itself, in a file of its own under steps/:
///
///     const PackStep kStep("sounds", PackSounds);
///
/// Results are cached by the file's path and text, so a step must depend on nothing else but its companions: the files
/// or folders that it may name. It reports a fault with SourceFile::Fail.
class PackStep {
public:
    using Run = std::vector<Product> (*)(const SourceFile& file);

    PackStep(const char* extension, Run run, std::vector<std::string_view> companionPaths = {});

    /// Null when no step takes files with that extension.
    static Run Find(std::string_view extension);
    static bool IsCompanion(std::string_view extension, std::string_view path);
};

/// The product that holds `text`, named after the file.
Product TextProduct(const SourceFile& file, std::string kind, std::string_view text);

}  // namespace pack
