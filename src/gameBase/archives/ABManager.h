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
/// The handler is called exactly once, unless its owner has been destroyed: in a later frame, or at once when the
/// manifest does not list the archive. `request` is null when the load failed or loads nothing, and is valid only
/// during the call.
class ABManager : public Component {
public:
    class ILoadCallback {
    public:
        virtual void OnArchiveAssetLoad(const AssetRequest* request, const std::string& archiveName,
                                        const std::string& assetName) = 0;

    protected:
        ~ILoadCallback() = default;
    };

    /// The function to call after a load, and its owner. May be empty.
    struct LoadCallback {
        Owner owner;
        std::function<void(const AssetRequest*, const std::string& archiveName, const std::string& assetName)> func;
    };

    using Handler = std::function<void(const AssetRequest* request)>;

    ABManager();
    ~ABManager() override;

    /// Only the first call has an effect. With `isUseSeparate`, the archives of the interface get their own manager
    /// (UIInstance).
    static void InitGlobalInstance(const ABConfigPath& cp, bool isUseSeparate);
    static bool HadInstance();
    /// Both throw if InitGlobalInstance has not been called.
    static ABManager& Instance();
    static ABManager& UIInstance();

    void Init(const std::string& downloadPath, const std::string& downloadManifestFilePath,
              const std::string& streamingPath, const std::string& streamingManifestPath);

    /// If `assetName` is empty, loads the asset that is named like the archive. Equal requests share one task while
    /// they are pending.
    void Load(const std::string& abName, const std::string& assetName, ABLoadType loadType, LoadCallback cb = {});
    void Load(const std::string& abName, const std::string& assetName, ABLoadType loadType, const Tracked* owner,
              Handler handler);
    void Load(const std::string& abName, ABLoadType loadType, const Tracked* owner, Handler handler);
    /// `cb` must also derive from Tracked, as every component does.
    template <std::derived_from<ILoadCallback> Listener>
    void Load(const std::string& abName, const std::string& assetName, ABLoadType loadType, Listener* cb) {
        Load(abName, assetName, loadType, {Owner(cb), std::bind_front(&ILoadCallback::OnArchiveAssetLoad, cb)});
    }

    /// Opens the archive and its dependencies at once. Returns null when the manifest does not list it or it cannot be
    /// opened.
    ArchivePtr Load(const std::string& abName);
    /// Returns null when the archive is not open.
    ArchivePtr TryGet(const std::string& abName) const;

    /// Returns whether the manifest lists the archive.
    bool ExistAB(const std::string& abName) const;
    /// Returns whether the archive's file is in the package or has been downloaded.
    bool ExistABFile(const std::string& abName) const;
    void TryUseBuiltInManifest();
    ABLoader& Loader() const { return *loader; }
    /// Returns whether no load is pending.
    bool IsIdle() const { return loadingTasks.empty(); }

    /// Closes one archive at once, even if its cache level keeps it open otherwise. Its loaded assets stay valid.
    bool UnloadAB(const std::string& abName);
    /// Calls UnloadAllAnGC in the next frame without a pending load.
    void UnloadAll() { needUnloadAll = true; }
    /// Closes all archives that may be closed automatically, and releases unused assets.
    void UnloadAllAnGC();
    /// Sets how long the client must be idle before archives are closed. With 0 or less, archives are never closed
    /// automatically, and UnloadAll has no effect.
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
