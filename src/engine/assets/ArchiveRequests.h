#pragma once

#include <cstdint>
#include <iosfwd>
#include <memory>
#include <string>
#include <vector>

#include "engine/assets/Archive.h"

namespace engine {

/// Opens an archive across frames. Its holder calls Advance once a frame.
class ArchiveOpenRequest {
public:
    static constexpr size_t kBytesPerStep = size_t{2} << 20;
    /// A larger file is no archive.
    static constexpr int64_t kMaxBytes = int64_t{1} << 30;

    explicit ArchiveOpenRequest(std::string path);
    ArchiveOpenRequest(ArchiveOpenRequest&&) noexcept;
    ArchiveOpenRequest& operator=(ArchiveOpenRequest&&) noexcept;
    ~ArchiveOpenRequest();

    /// Reads the next stretch of the file. Gives the archive once it is whole, and null until then. Throws as
    /// Archive::Open does.
    ArchivePtr Advance();

private:
    std::string path;
    std::unique_ptr<std::ifstream> file;
    size_t size = 0;
    std::vector<uint8_t> bytes;
};

/// Loads one asset, or all of a type, across frames. Its holder calls Advance once a frame; the archive may be closed
/// meanwhile.
class AssetRequest {
public:
    static constexpr size_t kAssetsPerStep = 8;

    AssetRequest(ArchivePtr archive, std::string assetName, AssetType type);
    /// For all assets of the type.
    AssetRequest(ArchivePtr archive, AssetType type);

    /// True when the request has finished. Throws when an asset cannot be decoded.
    bool Advance();

    /// The asset, or the first of all. None when the archive holds no such asset.
    Asset GetAsset() const { return assets.empty() ? Asset() : assets.front(); }
    template <class T>
    std::shared_ptr<const T> As() const {
        return GetAsset().As<T>();
    }
    const std::vector<Asset>& AllAssets() const { return assets; }

private:
    ArchivePtr archive;  // null once finished
    AssetType type;
    bool wantsAll;
    std::string assetName;
    std::vector<size_t> wanted;
    std::vector<Asset> assets;
};

}  // namespace engine
