#include "gameBase/archives/ABLoadTask.h"

#include "Zevrin.CoreModule/Guarded.h"
#include "Zevrin.CoreModule/Logger.h"
#include "engine/anim/AnimatorController.h"
#include "engine/assets/AssetNames.h"
#include "engine/audio/AudioClip.h"
#include "engine/layout/LayoutTemplate.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Time.h"
#include "gameBase/archives/ABLoader.h"
#include "gameBase/archives/ABObjectPool.h"

namespace tyrsk {
namespace {

constexpr float kDependencyTimeOut = 20;
constexpr float kSlowLoadTime = 30;

struct Wanted {
    AssetType type;
    bool all = false;
};

std::optional<Wanted> WantedBy(ABLoadType loadType) {
    struct Shader {};  // no asset has this type
    using enum ABLoadType;
    switch (loadType) {
        case Unknow: return Wanted{AssetType::Any()};
        case ObjectTemplate:
        case PoolObjectTemplate: return Wanted{AssetType::Of<LayoutTemplate>()};
        case AllSoundClip:
        case SoundClip: return Wanted{AssetType::Of<AudioClip>(), loadType == AllSoundClip};
        case AllShaderProgram:
        case ShaderProgram: return Wanted{AssetType::Of<Shader>(), loadType == AllShaderProgram};
        case AllTextureImage:
        case AllSpriteImage: return Wanted{AssetType::Of<Sprite>(), true};
        case TextureImage:
        case SpriteImage: return Wanted{AssetType::Of<Sprite>()};
        case AllAnimationController:
        case AnimationController:
            return Wanted{AssetType::Of<AnimatorController>(), loadType == AllAnimationController};
        case AllTextResource:
        case TextResource: return Wanted{AssetType::Of<TextAsset>(), loadType == AllTextResource};
        case ImageAtlas: return Wanted{AssetType::Of<SpriteAtlas>()};
        default: return std::nullopt;
    }
}

}  // namespace

std::unique_ptr<ABLoadTask> ABLoadTask::Pool::Pick(const std::string& abName, const std::string& assetName,
                                                   ABLoadType loadType, ABManager::LoadCallback loadCallback) {
    if (idle.empty()) idle.push_back(std::make_unique<ABLoadTask>());
    std::unique_ptr<ABLoadTask> task = std::move(idle.back());
    idle.pop_back();
    task->Init(abName, assetName, loadType, std::move(loadCallback));
    return task;
}

void ABLoadTask::Pool::Put(std::unique_ptr<ABLoadTask> task) {
    task->Reset();
    idle.push_back(std::move(task));
}

void ABLoadTask::Init(const std::string& archive, const std::string& asset, ABLoadType type,
                      ABManager::LoadCallback cb) {
    abName = archive;
    assetName = asset;
    loadType = type;
    AddCallback(std::move(cb));
}

void ABLoadTask::Reset() {
    abName.clear();
    assetName.clear();
    loader = nullptr;
    loadAsset.reset();
    callbackList.clear();
}

void ABLoadTask::Start(ABLoader& archives) {
    loader = &archives;
    passedTime = 0;
    loader->TryStartLoadFromFileAsync(abName);
}

bool ABLoadTask::Match(const std::string& archive, const std::string& asset, ABLoadType type) const {
    return loadType == type && abName == archive && assetName == asset;
}

void ABLoadTask::AddCallback(ABManager::LoadCallback cb) {
    if (cb.func) callbackList.push_back(std::move(cb));
}

bool ABLoadTask::Done() {
    passedTime += Time::Delta();
    try {
        return loadAsset ? WaitForAsset() : WaitForArchive();
    } catch (const std::exception& error) {
        Logger::Error("Load [{0}] failed!", abName);
        Logger::Error(error);
        loadAsset.reset();
        return true;
    }
}

bool ABLoadTask::WaitForArchive() {
    // Starts the archive again in every frame, in case it was closed while this task was waiting.
    if (loader->HasJustFailed(abName) || !loader->TryStartLoadFromFileAsync(abName)) {
        Logger::Error("Load [{0}] failed!", abName);
        return true;
    }
    ArchivePtr archive = loader->TryGetCompleteBundle(abName, passedTime > kDependencyTimeOut);
    if (!archive) return false;
    loadAsset = StartLoadAsset(std::move(archive));
    return !loadAsset;
}

bool ABLoadTask::WaitForAsset() {
    if (!loadAsset->Advance()) return false;
    if (passedTime > kSlowLoadTime) Logger::Error("Load And CallBack Time = [{0}], ab = {1}", passedTime, abName);
    return true;
}

std::optional<AssetRequest> ABLoadTask::StartLoadAsset(ArchivePtr archive) {
    const std::optional<Wanted> wanted = WantedBy(loadType);
    if (!wanted) return std::nullopt;
    if (wanted->all) return AssetRequest(std::move(archive), wanted->type);
    if (assetName.empty()) assetName = DefaultAssetName(archive->Name());
    return AssetRequest(std::move(archive), assetName, wanted->type);
}

void ABLoadTask::OnLoadCallback() {
    const AssetRequest* request = loadAsset ? &*loadAsset : nullptr;
    if (loadType == ABLoadType::PoolObjectTemplate) ABObjectPool::Instance().OnArchiveAssetLoad(request, abName);
    for (const ABManager::LoadCallback& callback : callbackList) {
        if (!callback.owner.IsGone()) Guarded(abName, [&] { callback.func(request, abName, assetName); });
    }
    callbackList.clear();
}

}  // namespace tyrsk
