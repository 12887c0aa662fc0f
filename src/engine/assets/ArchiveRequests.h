#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/assets/Archive.h"
#include "engine/system/Files.h"

namespace engine {

/// Opens an archive over several frames. The owner must call Advance once per frame.
class ArchiveOpenRequest {
public:
    static constexpr size_t kBytesPerStep = size_t{2} << 20;
    /// Advance throws for a larger file.
    static constexpr int64_t kMaxBytes = int64_t{1} << 30;

    explicit ArchiveOpenRequest(std::string path);
    ArchiveOpenRequest(ArchiveOpenRequest&&) noexcept;
    ArchiveOpenRequest& operator=(ArchiveOpenRequest&&) noexcept;
    ~ArchiveOpenRequest();

    /// Reads the next part of the file. Returns null until the whole archive has been read. Throws like Archive::Open.
    ArchivePtr Advance();

private:
    std::string path;
    Files::Stream file{nullptr, std::fclose};
    size_t size = 0;
    std::vector<uint8_t> bytes;
};

/// Loads one asset, or all assets of a type. Each call of Advance loads only a few assets, so the owner must call it
/// once per frame. The request keeps the archive in memory until all its assets are loaded.
class AssetRequest {
public:
    static constexpr size_t kAssetsPerStep = 8;

    AssetRequest(ArchivePtr archive, std::string assetName, AssetType type);
    /// Loads all assets of the type.
    AssetRequest(ArchivePtr archive, AssetType type);

    /// Returns true when the request has finished. Throws when an asset cannot be decoded.
    bool Advance();

    /// Returns the asset, or the first one if all were requested. Returns nothing when the archive has no such asset.
    Asset GetAsset() const { return assets.empty() ? Asset() : assets.front(); }
    template <class T>
    std::shared_ptr<const T> As() const {
        return GetAsset().As<T>();
    }
    const std::vector<Asset>& AllAssets() const { return assets; }

private:
    ArchivePtr archive;  // null after the request has finished
    AssetType type;
    bool wantsAll;
    std::string assetName;
    std::vector<size_t> wanted;
    std::vector<Asset> assets;
};

}  // namespace engine
