#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "Zevrin.CoreModule/Runtime.h"
#include "engine/assets/Archive.h"

namespace engine {

class SpriteAtlas;

/// Finds the assets that content refers to (AssetReference). Searches the built-in resources first, and then the
/// archives and atlases that the two functions set below supply.
class Assets : public zevrin::Singleton<Assets> {
public:
    /// These return null for an unknown name.
    using ArchiveSource = std::function<ArchivePtr(const std::string& name)>;
    using AtlasSource = std::function<std::shared_ptr<const SpriteAtlas>(const std::string& name)>;

    /// Finds an asset by a reference such as "theme/items:lock", "@icons_atlas_item:1203" or "scenes/updater". Returns
    /// nothing when there is no such asset, or when it cannot be decoded, which is logged.
    static Asset Find(std::string_view reference, AssetType type);
    template <class T>
    static std::shared_ptr<const T> Find(std::string_view reference) {
        return Find(reference, AssetType::Of<T>()).template As<T>();
    }

    /// Find keeps the assets that it has found. This discards those that nothing else uses.
    static void ReleaseUnused();

    static void SetArchiveSource(ArchiveSource source);
    /// Sets the function that supplies atlases, so that layouts and code share one copy of each.
    static void SetAtlasSource(AtlasSource source);

private:
    Asset Resolve(std::string_view reference, AssetType type) const;

    ArchiveSource archiveSource;
    AtlasSource atlasSource;
    std::multimap<std::string, Asset, std::less<>> found;
};

}  // namespace engine
