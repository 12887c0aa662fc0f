#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Asset.h"

namespace engine {

/// One stored asset.
struct ArchiveEntry {
    std::string name;
    std::string kind;    ///< selects the decoder (AssetKind.h)
    std::string source;  ///< the file from which it was made, for messages
    std::vector<uint8_t> bytes;

    std::string_view Text() const { return {reinterpret_cast<const char*>(bytes.data()), bytes.size()}; }
};

/// An open archive: named assets, each of which is decoded when it is first requested. In names, upper and lower case
/// make no difference. Assets of different types may have the same name. The archive closes when its last shared
/// pointer is destroyed. docs/content.md describes the file format.
class Archive {
public:
    Archive(std::string name, std::vector<ArchiveEntry> entries);

    /// Throws InvalidDataError when the bytes are damaged, incomplete or not an archive.
    static std::shared_ptr<Archive> FromBytes(std::span<const uint8_t> bytes);
    /// Like FromBytes, but reads a file. Throws IOError when the file cannot be read. Backslashes in the path separate
    /// folders too.
    static std::shared_ptr<Archive> Open(const std::string& path);
    std::vector<uint8_t> ToBytes() const;

    const std::string& Name() const { return name; }
    const std::vector<ArchiveEntry>& Entries() const { return entries; }

    /// Returns nothing when there is no such asset. Also searches the archive's atlases for sprites. Throws when the
    /// asset cannot be decoded.
    Asset Load(std::string_view assetName, AssetType type);
    template <class T>
    std::shared_ptr<const T> Load(std::string_view assetName) {
        return Load(assetName, AssetType::Of<T>()).template As<T>();
    }

    /// Like Load, but does not search atlases.
    Asset LoadNamed(std::string_view assetName, AssetType type);

    /// Returns the indexes in Entries() of all assets of a type.
    std::vector<size_t> IndexesOf(AssetType type) const;
    Asset LoadEntry(size_t index);

private:
    struct Slot {
        Asset asset;
        bool decoding = false;
    };

    Asset LoadFromAtlases(std::string_view spriteName);

    std::string name;
    std::vector<ArchiveEntry> entries;
    std::vector<Slot> slots;                     // one for each entry
    std::multimap<std::string, size_t> indexes;  // by name, in lower case
};

using ArchivePtr = std::shared_ptr<Archive>;

}  // namespace engine
