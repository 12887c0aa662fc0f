#pragma once

#include "gameBase/archives/ABLoadType.h"
#include "gameCore/world/scene/SceneLoader.h"

namespace config {
struct Template;
}

namespace tyrsk {

/// Loads a map: downloads its archive if need be, then brings up the scene, the objects and the interface that all maps
/// share, and the walk grid. The context is the NET_SIS_goto_new_map that ordered the change.
///
/// When something is missing it raises MapFailed and stops for good, with the loading screen up. Only a home's layout
/// may be missing: the home then shows the map that its layouts share.
class GameSceneLoader final : public SceneLoader {
public:
    using SceneLoader::SceneLoader;
    void OnTaskUpdate(LoadingView::ProgressInfo& progressInfo) override;
    /// While it holds, the screen stays over the finished map.
    std::function<bool()> staysCovered = [] { return false; };

    /// Lays the scenery of a home's layout on the current map, in the place of any other.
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

    /// Loads the asset named like its archive and hands it to `use`; fails when it is missing or `use` throws.
    template <class Asset>
    void LoadAsset(const std::string& abName, ABLoadType type, std::function<void(const Asset&)> use);
    void LoadLayout(const std::string& abName, std::function<void(const LayoutTemplate&)> use);
    /// 0 unless the map is a home.
    int32_t HomeModel() const;
    /// Null on any other map, and when the client lacks it.
    const config::Template* HomeLayout() const;
    void Fail(const std::string& reason) override;

    bool errorPause = false;
};

}  // namespace tyrsk
