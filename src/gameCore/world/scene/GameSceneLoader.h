#pragma once

#include "gameBase/archives/ABLoadType.h"
#include "gameCore/world/scene/SceneLoader.h"

namespace config {
struct Template;
}

namespace tyrsk {

/// Loads a map: downloads its archive if necessary, then loads the scene, the objects and the interface that all maps
/// share, and the walk grid. The context is the NET_SIS_goto_new_map message.
///
/// If a required file is missing, it raises MapFailed and stops. The files of a home's layout are not required: without
/// them, the home shows the map that all home layouts share.
class GameSceneLoader final : public SceneLoader {
public:
    using SceneLoader::SceneLoader;
    void OnTaskUpdate(LoadingView::ProgressInfo& progressInfo) override;
    /// While this returns true, the loading screen covers the finished map.
    std::function<bool()> staysCovered = [] { return false; };

    /// Places the scenery of a home's layout on the current map, and removes the previous scenery.
    static void PlaceHomeObject(const LayoutTemplate& layout);

private:
    enum LoadProcess : uint8_t {
        DownloadSceneABStart = 0,
        DownloadSceneABWait = 2,
        LoadInit = 4,
        LoadIcons = 6,
        LoadSceneABStart = 8,
        LoadSceneABWait = 50,
        LoadSceneStart = 52,
        LoadSceneWait = 82,
        LoadGameStaticStart = 83,
        LoadGameStaticWait = 86,
        LoadGameUIStart = 87,
        LoadGameUIWait = 90,
        LoadTilemapDataStart = 91,
        LoadTilemapDataWait = 92,
        LoadTileMapObj = 93,
        LoadTileMapObjWait = 94,
        GC = 95,
        Finish = 96,
        Complete = 100,
    };

    static bool IsWait(int32_t state);
    void RunStep(int32_t state, LoadingView::ProgressInfo& progressInfo);
    void StartDownload(LoadingView::ProgressInfo& progressInfo);
    void FollowDownload(LoadingView::ProgressInfo& progressInfo);
    void LoadGameStatic();
    void LoadGameUI();
    void LoadTilemapData();
    void LoadHomeObject();

    /// Loads an asset from the archive of the same name, and passes it to `use`. Fails when the asset is missing or
    /// `use` throws.
    template <class Asset>
    void LoadAsset(const std::string& abName, ABLoadType type, std::function<void(const Asset&)> use);
    void LoadLayout(const std::string& abName, std::function<void(const LayoutTemplate&)> use);
    /// Returns the id of the home layout in the NET_SIS_goto_new_map message. 0 for none.
    int32_t HomeModel() const;
    /// Returns null without a home layout, or when the layout's files are missing.
    const config::Template* HomeLayout() const;
    void Fail(const std::string& reason) override;

    bool errorPause = false;
    int downloads = 1;
    float downloadPause = 0;
};

}  // namespace tyrsk
