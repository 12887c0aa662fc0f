#pragma once

#include <string>

#include "pack/PackStep.h"

namespace pack {

/// Where a product is stored, according to docs/content.md.
struct Placement {
    std::string archive;    ///< empty for a built-in resource
    std::string assetName;  ///< the name of the product or its atlas; for a built-in resource, with the folder
    bool inAtlas = false;

    /// Fails if neither the product nor the file's folder determines the place, or if the archive's name is invalid.
    static Placement Of(const SourceFile& file, const Product& product);
};

}  // namespace pack
