#include "gameCore/world/scene/SceneLoader.h"

#include <utility>

#include "Zevrin.CoreModule/Logger.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Resources.h"
#include "engine/layout/LayoutTemplate.h"
#include "engine/scene/Scene.h"
#include "gameBase/archives/ABManager.h"
#include "gameBase/archives/ABObjectPool.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/ui/dialogs/MessageBox.h"

namespace tyrsk {

/// Delays the automatic closing of archives, so that the scene can be built from its archive.
constexpr float kUnloadWaitSeconds = 10;

SceneLoader::SceneLoader(std::string name, FinishHandler handler, Any context)
    : sceneName(std::move(name)),
      sceneABName("scenes/" + sceneName),
      sceneLoadContext(std::move(context)),
      finishHandler(std::move(handler)) {}

void SceneLoader::LoadSceneAB(int32_t next) {
    ABManager::Instance().Load(sceneABName, sceneName, ABLoadType::None, this,
                               [this, next](const AssetRequest*) { currentProgress = next; });
    ABManager::Instance().SetNextUnloadWaitTime(kUnloadWaitSeconds);
}

std::shared_ptr<const LayoutTemplate> SceneLoader::LayoutFromArchive() const {
    if (!ABManager::Instance().TryGet(sceneABName)) return nullptr;
    return Assets::Find<LayoutTemplate>(sceneABName + ":" + sceneName);
}

bool SceneLoader::LoadScene(const std::shared_ptr<const LayoutTemplate>& layout, int32_t next) {
    if (!layout) {
        Fail(StringConfig::GetFormatValue("E_Client_35", sceneName));
        return false;
    }
    sceneLoad = layout->LoadAsScene();
    stateAfterSceneLoad = next;
    return true;
}

void SceneLoader::FollowSceneLoad() {
    if (!sceneLoad || !sceneLoad->done) return;
    sceneLoad.reset();
    currentProgress = stateAfterSceneLoad;
    Logger::Debug("Loaded scene {0}", sceneName);
}

void SceneLoader::ReleaseUnused() {
    ABObjectPool::Instance().OptimizeCache(ABObjectCacheRule::Priority::Low);
    ABManager::Instance().UnloadAll();
    Assets::ReleaseUnused();
}

void SceneLoader::CallFinishHandler() {
    if (const FinishHandler handler = std::exchange(finishHandler, {})) handler(Scene::Current(), sceneLoadContext);
}

void SceneLoader::Fail(const std::string& reason) {
    MessageBox::Show(reason);
}

void ArchiveSceneLoader::OnTaskUpdate(LoadingView::ProgressInfo& progressInfo) {
    FollowSceneLoad();
    const int32_t state = currentProgress;
    if (state != LoadSceneABWait && state != LoadSceneWait && state != Complete) ++currentProgress;

    if (state == LoadSceneABStart) LoadSceneAB(LoadSceneStart);
    if (state == LoadSceneStart && !LoadScene(LayoutFromArchive(), LoadSceneWait + 1)) {
        progressInfo.progressValue = Complete;
        return;
    }
    if (state == GC) ReleaseUnused();

    progressInfo.progressValue = currentProgress;
    if (currentProgress >= Complete) CallFinishHandler();
}

void BuildInSceneLoader::OnTaskUpdate(LoadingView::ProgressInfo& progressInfo) {
    FollowSceneLoad();
    const int32_t state = currentProgress;
    if (state != LoadSceneWait && state != Complete) ++currentProgress;

    if (state == LoadSceneStart && !LoadScene(Resources::Load<LayoutTemplate>(sceneABName), LoadSceneWait + 1)) {
        progressInfo.progressValue = Complete;
        return;
    }
    if (state == GC) ReleaseUnused();

    progressInfo.progressValue = currentProgress;
    if (currentProgress >= Complete) CallFinishHandler();
}

}  // namespace tyrsk
