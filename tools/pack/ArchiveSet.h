#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/assets/ArchiveManifest.h"
#include "pack/Faults.h"
#include "pack/PackStep.h"

namespace pack {

/// The finished archives.
struct BuiltArchives {
    std::vector<uint8_t> resources;
    engine::ArchiveManifest manifest;
    std::map<std::string, std::vector<uint8_t>> files;  ///< the content of each archive file, by its hash
};

/// Sorts products into archives, atlases and the built-in resources, and finds the dependencies between the archives.
class ArchiveSet {
public:
    /// `file` must outlive this object. Fails when another product already has this name and kind in the same place.
    void Add(const SourceFile& file, Product product);

    /// Returns all archives. Adds a fault for each reference to a missing asset.
    BuiltArchives Build(Faults& faults) const;

private:
    struct Item {
        const SourceFile* file;
        Product product;
    };
    /// A single product, or all sprites of an atlas.
    struct Entry {
        std::string name;
        std::map<std::string, Item> items;  // by sprite name; a single product has an empty name
    };
    /// The key consists of the asset name in lower case and the kind.
    using Entries = std::map<std::pair<std::string, std::string>, Entry>;
    using Graph = std::map<std::string, std::set<std::string>>;

    bool Holds(const std::string& archive, std::string_view name) const;
    bool HoldsSprite(const std::string& archive, std::string_view atlas, std::string_view sprite) const;
    /// Returns the name of the archive that contains the referenced asset, or an empty name for a built-in resource.
    /// Fails if the asset does not exist.
    std::string Follow(const Item& item, const Product::Reference& reference) const;
    Graph DirectDependencies(Faults& faults) const;
    static std::vector<uint8_t> Write(const std::string& name, const Entries& entries);

    std::map<std::string, Entries> archives{{"", {}}};  // the built-in resources have an empty name
};

}  // namespace pack
