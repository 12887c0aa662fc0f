#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Zevrin.CoreModule/Runtime.h"
#include "gameBase/archives/ABManager.h"

namespace tyrsk {

/// One pending request of ABManager. Waits until the archive and its dependencies are open, loads the asset and calls
/// the callbacks.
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

    /// Called once a frame until it returns true. Does not call the callbacks yet: the manager must first remove the
    /// task from its list, or a callback that repeats the request would be added to this finished task.
    bool Done();
    /// Called after Done. For PoolObjectTemplate, first passes the result to ABObjectPool. Then calls the callbacks in
    /// the order in which they were added.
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
