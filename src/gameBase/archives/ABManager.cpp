#include "gameBase/archives/ABManager.h"

#include <algorithm>
#include <ranges>

#include "Zevrin.CoreModule/Logger.h"
#include "engine/assets/Assets.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "gameBase/archives/ABConfigPath.h"
#include "gameBase/archives/ABLoadTask.h"
#include "gameBase/archives/ABLoader.h"

namespace tyrsk {
namespace {

constexpr size_t kUsualTaskCount = 64;
constexpr float kSecondsBetweenClosings = 0.5f;
constexpr int32_t kClosingsBetweenReleases = 25;

struct Managers : Singleton<Managers> {
    Ref<ABManager> main;
    Ref<ABManager> ui;
};

/// Opens an archive that a layout refers to.
ArchivePtr OpenReferencedArchive(const std::string& abName) {
    if (!ABManager::HadInstance()) return nullptr;
    return (ABManager::Instance().ExistAB(abName) ? ABManager::Instance() : ABManager::UIInstance()).Load(abName);
}

}  // namespace

ABManager::ABManager() {
    loadingTasks.reserve(kUsualTaskCount);
    Init({}, {}, {}, {});
}

ABManager::~ABManager() = default;

void ABManager::InitGlobalInstance(const ABConfigPath& cp, bool isUseSeparate) {
    if (HadInstance()) return;
    Node* node = Node::Create("_ABManager");
    node->KeepAcrossScenes();

    Managers& managers = Managers::Instance();
    managers.ui = managers.main = node->Add<ABManager>();
    managers.main->Init(cp.downloadPath, cp.downloadManifestFilePath, cp.streamingPath, cp.streamingManifestPath);
    managers.main->abManageName = "scn";
    if (isUseSeparate) {
        managers.ui = node->Add<ABManager>();
        managers.ui->Init(cp.downloadUIPath, cp.downloadUIManifestFilePath, cp.streamingUIPath,
                          cp.streamingUIManifestPath);
        managers.ui->abManageName = "ui";
    }
    Assets::SetArchiveSource(OpenReferencedArchive);
}

bool ABManager::HadInstance() {
    const Managers* managers = Managers::TryInstance();
    return managers && managers->main;
}

ABManager& ABManager::Instance() {
    return *Managers::Instance().main;
}

ABManager& ABManager::UIInstance() {
    return *Managers::Instance().ui;
}

void ABManager::Init(const std::string& downloadPath, const std::string& downloadManifestFilePath,
                     const std::string& streamingPath, const std::string& streamingManifestPath) {
    loader = std::make_unique<ABLoader>(downloadPath, downloadManifestFilePath, streamingPath, streamingManifestPath);
    for (const auto& task : loadingTasks) task->Start(*loader);
}

void ABManager::Load(const std::string& abName, const std::string& assetName, ABLoadType loadType, LoadCallback cb) {
    const std::vector<std::string>* dependencies = loader->GetDependencies(abName);
    if (!dependencies) {
        Logger::Error("load {0} failed!", abName);
        if (cb.func && !cb.owner.IsGone()) cb.func(nullptr, abName, assetName);
        return;
    }
    for (const std::string& dependency : *dependencies) loader->TryStartLoadFromFileAsync(dependency);

    for (const auto& task : std::views::reverse(loadingTasks)) {
        if (task->Match(abName, assetName, loadType)) return task->AddCallback(std::move(cb));
    }
    loadingTasks.push_back(ABLoadTask::Pool::Instance().Pick(abName, assetName, loadType, std::move(cb)));
    loadingTasks.back()->Start(*loader);
}

void ABManager::Load(const std::string& abName, const std::string& assetName, ABLoadType loadType, const Tracked* owner,
                     Handler handler) {
    LoadCallback cb{Owner(owner)};
    if (handler) {
        cb.func = [handler = std::move(handler)](const AssetRequest* request, auto&&...) { handler(request); };
    }
    Load(abName, assetName, loadType, std::move(cb));
}

void ABManager::Load(const std::string& abName, ABLoadType loadType, const Tracked* owner, Handler handler) {
    Load(abName, std::string(), loadType, owner, std::move(handler));
}

ArchivePtr ABManager::Load(const std::string& abName) {
    const std::vector<std::string>* dependencies = loader->GetDependencies(abName);
    if (!dependencies) return nullptr;
    for (const std::string& dependency : *dependencies) loader->Load(dependency);
    return loader->Load(abName);
}

ArchivePtr ABManager::TryGet(const std::string& abName) const {
    return ExistAB(abName) ? loader->TryGetBundle(abName) : nullptr;
}

bool ABManager::ExistAB(const std::string& abName) const {
    return loader->IsABExist(abName);
}

bool ABManager::ExistABFile(const std::string& abName) const {
    return loader->IsABFileExist(abName);
}

void ABManager::TryUseBuiltInManifest() {
    loader->TryUseBuiltInManifest();
}

bool ABManager::UnloadAB(const std::string& abName) {
    return ExistAB(abName) && loader->Unload(abName);
}

void ABManager::UnloadAllAnGC() {
    needUnloadAll = false;
    loader->UnloadAllLowLevelBundles(0);
    loader->UnloadAllHighLevelBundles();
    needUnloadUnusedNum = 0;
    Assets::ReleaseUnused();
}

void ABManager::OnUpdate() {
    loader->UpdateLoadingBundles();
    if (IsIdle()) {
        UpdateIdleClosing();
    } else {
        UpdateTasks();
        unloadWait = std::max(unloadInterval, unloadWait);
    }
}

void ABManager::UpdateTasks() {
    // Iterate backwards: tasks that a callback appends wait until the next frame.
    for (size_t i = loadingTasks.size(); i-- > 0;) {
        if (!loadingTasks[i]->Done()) continue;
        std::unique_ptr<ABLoadTask> task = std::move(loadingTasks[i]);
        loadingTasks.erase(loadingTasks.begin() + i);
        task->OnLoadCallback();
        ABLoadTask::Pool::Instance().Put(std::move(task));
    }
}

void ABManager::UpdateIdleClosing() {
    if (unloadInterval <= 0) return;
    if (needUnloadAll) return UnloadAllAnGC();
    if (unloadWait > 0) {
        unloadWait -= Time::Delta();
        return;
    }
    needUnloadUnusedNum += loader->UnloadAllLowLevelBundles(1);
    if (needUnloadUnusedNum > kClosingsBetweenReleases) {
        Assets::ReleaseUnused();
        needUnloadUnusedNum = 0;
    }
    unloadWait = kSecondsBetweenClosings;
}

}  // namespace tyrsk
