#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "Zevrin.CoreModule/Any.h"
#include "gameCore/ui/LoadingView.h"

namespace engine {
class LayoutTemplate;
class Scene;
struct SceneLoad;
}  // namespace engine

namespace tyrsk {

/// Replaces the scene while a loading screen is open. The loader's state is a number from 0 to 100, which usually is
/// also the progress that the screen shows. The state does not change while the loader waits for a step to end.
class SceneLoader : public Tracked, public LoadingView::LoadingTask {
public:
    /// Called once after a successful load, with the loaded scene and the loader's context. May be empty.
    using FinishHandler = std::function<void(Scene& scene, const Any& context)>;

    SceneLoader(std::string name, FinishHandler handler = {}, Any context = {});

protected:
    /// Starts to open the scene's archive. Sets the state to `next` when the archive is open or could not be opened.
    void LoadSceneAB(int32_t next);
    /// Null when the archive is not open or does not contain the scene.
    std::shared_ptr<const LayoutTemplate> LayoutFromArchive() const;
    /// Starts to replace the current scene, and sets the state to `next` when the new scene has loaded. Without a
    /// layout, calls Fail and returns false.
    bool LoadScene(const std::shared_ptr<const LayoutTemplate>& layout, int32_t next);
    /// Call it at the start of each update.
    void FollowSceneLoad();
    void ReleaseUnused();
    void CallFinishHandler();
    /// Shows the reason to the player.
    virtual void Fail(const std::string& reason);

    const std::string sceneName;
    const std::string sceneABName;
    const Any sceneLoadContext;
    int32_t currentProgress = 0;

private:
    FinishHandler finishHandler;
    std::shared_ptr<const SceneLoad> sceneLoad;
    int32_t stateAfterSceneLoad = 0;
};

/// Loads a scene, such as "login", from its archive. Sets up no map. If the load fails, shows an error and stays in the
/// old scene.
class ArchiveSceneLoader final : public SceneLoader {
public:
    using SceneLoader::SceneLoader;
    void OnTaskUpdate(LoadingView::ProgressInfo& progressInfo) override;

private:
    enum LoadProcess : uint8_t {
        UnloadAB = 0,
        LoadSceneABStart = 3,
        LoadSceneABWait = 30,
        LoadSceneStart = 31,
        LoadSceneWait = 90,
        GC = 98,
        Complete = 100,
    };
};

/// Like ArchiveSceneLoader, but for the built-in resource "scenes/<name>".
class BuildInSceneLoader final : public SceneLoader {
public:
    using SceneLoader::SceneLoader;
    void OnTaskUpdate(LoadingView::ProgressInfo& progressInfo) override;

private:
    enum LoadProcess : uint8_t { UnloadAB = 0, LoadSceneStart = 10, LoadSceneWait = 60, GC = 98, Complete = 100 };
};

}  // namespace tyrsk
