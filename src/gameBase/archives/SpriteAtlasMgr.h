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

/// Finds a sprite by the names of its atlas and of the sprite. Each atlas is loaded once and stays loaded until the
/// client quits.
class SpriteAtlasMgr : public Component, public ABManager::ILoadCallback {
public:
    struct SpriteAtlasCache {
        std::string name;
        std::shared_ptr<const SpriteAtlas> atlas;  ///< null when it could not be loaded

        /// Logs an error and returns null when the atlas does not contain the sprite.
        std::shared_ptr<const Sprite> GetSprite(std::string_view spriteName) const;
        std::string ToString() const;
    };

    /// Creates the manager on the first call.
    static SpriteAtlasMgr& InitInstance();
    static bool HadInstance();
    /// Throws if InitInstance has not been called.
    static SpriteAtlasMgr& Instance();

    /// Loads the atlas at once if it is not loaded yet. Logs an error and returns null when the atlas or the sprite
    /// does not exist.
    std::shared_ptr<const Sprite> GetSprite(const std::string& atlasName, std::string_view spriteName);
    std::shared_ptr<const Sprite> GetSprite(const std::string& atlasName, int32_t spriteId);

    /// Loads the atlas in the background, so that the first GetSprite does not delay a frame.
    void PreloadSpriteAtlas(const std::string& atlasName);
    /// Logs an error when the atlas does not exist, and does not try to load it again.
    const SpriteAtlasCache& LoadSpriteAtlas(const std::string& atlasName);
    /// Returns the atlas for a sprite reference in a layout.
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
