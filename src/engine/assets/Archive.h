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
    std::string kind;    ///< chooses the decoder (AssetKind.h)
    std::string source;  ///< the file that it was made from, for messages
    std::vector<uint8_t> bytes;

    std::string_view Text() const { return {reinterpret_cast<const char*>(bytes.data()), bytes.size()}; }
};

/// An open archive: named assets, each decoded when it is first asked for. Names are compared without regard to case,
/// and assets of different types may share one. It is closed by letting go of it. docs/content.md has the file format.
class Archive {
public:
    Archive(std::string name, std::vector<ArchiveEntry> entries);

    /// Throws InvalidDataError when the bytes are damaged, cut short or no archive.
    static std::shared_ptr<Archive> FromBytes(std::span<const uint8_t> bytes);
    /// As FromBytes; throws IOError when the file cannot be read. A backslash in the path separates folders.
    static std::shared_ptr<Archive> Open(const std::string& path);
    std::vector<uint8_t> ToBytes() const;

    const std::string& Name() const { return name; }
    const std::vector<ArchiveEntry>& Entries() const { return entries; }

    /// None when there is no such asset. A sprite is also looked for inside the archive's atlases. Throws when the
    /// asset cannot be decoded.
    Asset Load(std::string_view assetName, AssetType type);
    template <class T>
    std::shared_ptr<const T> Load(std::string_view assetName) {
        return Load(assetName, AssetType::Of<T>()).template As<T>();
    }

    /// As Load, but does not look inside atlases.
    Asset LoadNamed(std::string_view assetName, AssetType type);

    /// The indexes in Entries() of the assets of a type.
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
    std::multimap<std::string, size_t> indexes;  // by folded name
};

using ArchivePtr = std::shared_ptr<Archive>;

}  // namespace engine
