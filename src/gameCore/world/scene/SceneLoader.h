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

/// A change of scene, run by a loading screen. Its state is the number on the bar: it counts up by one each frame, some
/// numbers start a step, and others wait until that step's completion moves the state on.
class SceneLoader : public Tracked, public LoadingView::LoadingTask {
public:
    /// Called once, with the loaded scene and the loader's context. May be empty.
    using FinishHandler = std::function<void(Scene& scene, const Any& context)>;

    SceneLoader(std::string name, FinishHandler handler = {}, Any context = {});

protected:
    /// Starts opening the scene's archive; the state becomes `next` when that has ended, well or not.
    void LoadSceneAB(int32_t next);
    /// Null when the archive is not open or lacks the scene.
    std::shared_ptr<const LayoutTemplate> LayoutFromArchive() const;
    /// Starts replacing the current scene; the state becomes `next` when that is done. Without a layout it fails, and
    /// the answer is false.
    bool LoadScene(const std::shared_ptr<const LayoutTemplate>& layout, int32_t next);
    /// At the start of each update.
    void FollowSceneLoad();
    void ReleaseUnused();
    void CallFinishHandler();
    /// Tells the player.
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

/// Loads a scene that is no map, such as "login", from its archive. If that fails, it says so and ends in the old
/// scene.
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

/// The same for the built-in resource "scenes/<name>".
class BuildInSceneLoader final : public SceneLoader {
public:
    using SceneLoader::SceneLoader;
    void OnTaskUpdate(LoadingView::ProgressInfo& progressInfo) override;

private:
    enum LoadProcess : uint8_t { UnloadAB = 0, LoadSceneStart = 10, LoadSceneWait = 60, GC = 98, Complete = 100 };
};

}  // namespace tyrsk
