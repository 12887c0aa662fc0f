#pragma once

#include <string>

#include "pack/PackStep.h"

namespace pack {

/// Where a product goes, by the conventions of docs/content.md.
struct Placement {
    std::string archive;    ///< empty for a built-in resource
    std::string assetName;  ///< of the product itself, or of the atlas that takes it
    bool inAtlas = false;

    /// Fails for a file outside the known folders, and for a name that no archive may have.
    static Placement Of(const SourceFile& file, const Product& product);
};

}  // namespace pack
