#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Zevrin.CoreModule/Runtime.h"
#include "gameBase/archives/ABManager.h"

namespace tyrsk {

/// One pending request of ABManager: waits for its archive and what that depends on, loads the asset and answers.
class ABLoadTask {
public:
    class Pool : public Singleton<Pool> {
    public:
        std::unique_ptr<ABLoadTask> Pick(const std::string& abName, const std::string& assetName, ABLoadType loadType,
                                         ABManager::LoadCallback loadCallback);
        void Put(std::unique_ptr<ABLoadTask> task);

    private:
        std::vector<std::unique_ptr<ABLoadTask>> idle;
    };

    void Start(ABLoader& loader);
    bool Match(const std::string& abName, const std::string& assetName, ABLoadType loadType) const;
    void AddCallback(ABManager::LoadCallback cb);

    /// Once a frame, until it gives true. It answers nobody: the manager first takes the task off its list, so that a
    /// callback that repeats its request cannot join a task that is over.
    bool Done();
    /// After Done: hands the outcome to the template cache, if it is for that, and to the callbacks in their order.
    void OnLoadCallback();

private:
    void Init(const std::string& abName, const std::string& assetName, ABLoadType loadType, ABManager::LoadCallback cb);
    void Reset();
    bool WaitForArchive();
    bool WaitForAsset();
    std::optional<AssetRequest> StartLoadAsset(ArchivePtr archive);

    ABLoadType loadType = ABLoadType::None;
    std::string abName;
    std::string assetName;
    ABLoader* loader = nullptr;
    std::optional<AssetRequest> loadAsset;
    float passedTime = 0;
    std::vector<ABManager::LoadCallback> callbackList;
};

}  // namespace tyrsk
