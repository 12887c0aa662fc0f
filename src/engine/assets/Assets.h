#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "Zevrin.CoreModule/Runtime.h"
#include "engine/assets/Archive.h"

namespace engine {

class SpriteAtlas;

/// Resolves the references that content makes to assets (AssetReference), at once. The built-in resources come first;
/// archives and atlases come from whoever manages them.
class Assets : public zevrin::Singleton<Assets> {
public:
    /// Each gives null for a name that it does not have.
    using ArchiveSource = std::function<ArchivePtr(const std::string& name)>;
    using AtlasSource = std::function<std::shared_ptr<const SpriteAtlas>(const std::string& name)>;

    /// "theme/ui:close", "@icons_atlas_item:1203", "scenes/login". None when the reference leads nowhere; an asset that
    /// cannot be decoded is logged and gives none.
    static Asset Find(std::string_view reference, AssetType type);
    template <class T>
    static std::shared_ptr<const T> Find(std::string_view reference) {
        return Find(reference, AssetType::Of<T>()).template As<T>();
    }

    /// Forgets the assets found so far that nothing else holds.
    static void ReleaseUnused();

    static void SetArchiveSource(ArchiveSource source);
    /// Asked for the sprites of an archive that is one atlas, so that layouts and code share one copy of it.
    static void SetAtlasSource(AtlasSource source);

private:
    Asset Resolve(std::string_view reference, AssetType type) const;

    ArchiveSource archiveSource;
    AtlasSource atlasSource;
    std::multimap<std::string, Asset, std::less<>> found;
};

}  // namespace engine
