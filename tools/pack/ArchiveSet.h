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
    std::map<std::string, std::vector<uint8_t>> files;  ///< by hash
};

/// Sorts products into archives, atlases and the built-in resources, and works out what depends on what.
class ArchiveSet {
public:
    /// `file` must outlive the set. Fails when the product's place is taken.
    void Add(const SourceFile& file, Product product);

    /// Reports references that lead nowhere, and atlases that cannot be made.
    BuiltArchives Build(Faults& faults) const;

private:
    struct Item {
        const SourceFile* file;
        Product product;
    };
    /// One product, or the sprites of an atlas.
    struct Entry {
        std::string name;
        std::map<std::string, Item> items;  // by sprite name
    };
    /// By folded name and kind.
    using Entries = std::map<std::pair<std::string, std::string>, Entry>;
    using Graph = std::map<std::string, std::set<std::string>>;

    bool Holds(const std::string& archive, std::string_view name) const;
    bool HoldsSprite(const std::string& archive, std::string_view atlas, std::string_view sprite) const;
    /// The archive that a reference leads to; empty for a built-in resource.
    std::string Follow(const Item& item, const Product::Reference& reference) const;
    Graph DirectDependencies(Faults& faults) const;
    static std::vector<uint8_t> Write(const std::string& name, const Entries& entries);

    std::map<std::string, Entries> archives{{"", {}}};  // the built-in resources have the empty name
};

}  // namespace pack
