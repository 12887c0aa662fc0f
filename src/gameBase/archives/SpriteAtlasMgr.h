#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "gameBase/archives/ABManager.h"

namespace engine {
class Sprite;
class SpriteAtlas;
}  // namespace engine

namespace tyrsk {

/// Turns an atlas name and a sprite name into a sprite. Each atlas is loaded once and kept for the rest of the run.
class SpriteAtlasMgr : public Component, public ABManager::ILoadCallback {
public:
    struct SpriteAtlasCache {
        std::string name;
        std::shared_ptr<const SpriteAtlas> atlas;  ///< null when it did not load

        /// A sprite that the atlas lacks is logged and gives null.
        std::shared_ptr<const Sprite> GetSprite(std::string_view spriteName) const;
        std::string ToString() const;
    };

    /// Makes the manager on the first call.
    static SpriteAtlasMgr& InitInstance();
    static bool HadInstance();
    /// Throws before InitInstance.
    static SpriteAtlasMgr& Instance();

    /// Loads the atlas at once if need be. Null when the atlas or the sprite is missing, which is logged.
    std::shared_ptr<const Sprite> GetSprite(const std::string& atlasName, std::string_view spriteName);
    std::shared_ptr<const Sprite> GetSprite(const std::string& atlasName, int32_t spriteId);

    /// Loads the atlas across frames, so that the first look-up does not stall one.
    void PreloadSpriteAtlas(const std::string& atlasName);
    /// A missing atlas is logged once and not tried again.
    const SpriteAtlasCache& LoadSpriteAtlas(const std::string& atlasName);
    /// Serves the sprites that layouts refer to.
    std::shared_ptr<const SpriteAtlas> RequestAtlas(const std::string& atlasName);
    void PrintLogAtlas(const std::string& atlasName) const;

    void OnArchiveAssetLoad(const AssetRequest* request, const std::string& archiveName,
                            const std::string& assetName) override;

private:
    void OnEnable() override;
    void OnDisable() override;

    std::map<std::string, SpriteAtlasCache> spriteAtlas;
};

}  // namespace tyrsk
