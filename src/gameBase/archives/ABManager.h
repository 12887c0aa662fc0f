#pragma once

#include <concepts>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/assets/ArchiveRequests.h"
#include "engine/scene/Component.h"
#include "engine/scene/Owner.h"
#include "gameBase/Prelude.h"
#include "gameBase/archives/ABLoadType.h"

namespace tyrsk {

struct ABConfigPath;
class ABLoader;
class ABLoadTask;

/// Loads archives and their assets for the whole client, and closes the archives again once it has been idle.
///
///     ABManager::Instance().Load("ui/bagview", "BagView", ABLoadType::ObjectTemplate, this,
///                                [this](const AssetRequest* request) {
///         if (auto layout = request ? request->As<LayoutTemplate>() : nullptr) layout->Instantiate(GetNode());
///     });
///
/// A load is answered exactly once, unless its owner has gone by then: in a later frame, or at once when the manifest
/// does not list the archive. The request is null when the load failed or loads nothing, and good only during the call.
class ABManager : public Component {
public:
    class ILoadCallback {
    public:
        virtual void OnArchiveAssetLoad(const AssetRequest* request, const std::string& archiveName,
                                        const std::string& assetName) = 0;

    protected:
        ~ILoadCallback() = default;
    };

    /// Whom a load answers; by default nobody.
    struct LoadCallback {
        Owner owner;
        std::function<void(const AssetRequest*, const std::string& archiveName, const std::string& assetName)> func;
    };

    using Handler = std::function<void(const AssetRequest* request)>;

    ABManager();
    ~ABManager() override;

    /// Only the first call has an effect. With `isUseSeparate` the interface's archives get a manager of their own.
    static void InitGlobalInstance(const ABConfigPath& cp, bool isUseSeparate);
    static bool HadInstance();
    /// Both throw before InitGlobalInstance.
    static ABManager& Instance();
    static ABManager& UIInstance();

    void Init(const std::string& downloadPath, const std::string& downloadManifestFilePath,
              const std::string& streamingPath, const std::string& streamingManifestPath);

    /// An empty `assetName` stands for the asset named like the archive. Equal pending requests share one task.
    void Load(const std::string& abName, const std::string& assetName, ABLoadType loadType, LoadCallback cb = {});
    void Load(const std::string& abName, const std::string& assetName, ABLoadType loadType, const Tracked* owner,
              Handler handler);
    void Load(const std::string& abName, ABLoadType loadType, const Tracked* owner, Handler handler);
    /// For a listener that is also Tracked, such as a component.
    template <std::derived_from<ILoadCallback> Listener>
    void Load(const std::string& abName, const std::string& assetName, ABLoadType loadType, Listener* cb) {
        Load(abName, assetName, loadType, {Owner(cb), std::bind_front(&ILoadCallback::OnArchiveAssetLoad, cb)});
    }

    /// Opens the archive and its dependencies at once. Null when it is not listed or does not open.
    ArchivePtr Load(const std::string& abName);
    /// Null unless it is open.
    ArchivePtr TryGet(const std::string& abName) const;

    /// The manifest lists the archive.
    bool ExistAB(const std::string& abName) const;
    /// Its file is in the package or has been downloaded.
    bool ExistABFile(const std::string& abName) const;
    void TryUseBuiltInManifest();
    ABLoader& Loader() const { return *loader; }
    /// No load is pending.
    bool IsIdle() const { return loadingTasks.empty(); }

    /// Closes one archive now, whatever its cache level. Assets taken from it stay valid.
    bool UnloadAB(const std::string& abName);
    /// Runs UnloadAllAnGC in the next idle frame.
    void UnloadAll() { needUnloadAll = true; }
    /// Closes every archive that may be closed, and releases the assets that nothing holds.
    void UnloadAllAnGC();
    /// The idle time before closing begins; 0 or less switches it and UnloadAll off.
    void SetUnloadInterval(float seconds) { unloadInterval = seconds; }
    void SetNextUnloadWaitTime(float seconds) { unloadWait = seconds; }
    void ResetNeedUnloadUnusedNum() { needUnloadUnusedNum = 0; }

    std::string abManageName;

private:
    static constexpr float kDefaultUnloadInterval = 2;

    void OnUpdate() override;
    void UpdateTasks();
    void UpdateIdleClosing();

    float unloadInterval = kDefaultUnloadInterval;
    std::vector<std::unique_ptr<ABLoadTask>> loadingTasks;
    std::unique_ptr<ABLoader> loader;
    float unloadWait = kDefaultUnloadInterval;
    bool needUnloadAll = false;
    int32_t needUnloadUnusedNum = 0;
};

}  // namespace tyrsk
