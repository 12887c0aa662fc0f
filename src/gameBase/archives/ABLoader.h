#pragma once

#include <cstdint>
#include <deque>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <span>
#include <string>
#include <vector>

#include "engine/assets/ArchiveManifest.h"
#include "engine/assets/ArchiveRequests.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

class ArchiveDownload;

/// Archives above High are never closed for being idle.
enum class ABCacheLevel : uint8_t { None, VeryLow, Low, Nomal, High, VeryHigh, Global };

/// Knows the archive files: which exist, where each lies, which are open and which may be closed.
///
/// A name only ever selects a record of the manifest, and a file is named by that record's hash, so no name can lead
/// outside the archive folders.
class ABLoader {
public:
    /// Reads the package's manifest, and puts the downloaded one in force if there is one.
    ABLoader(std::string downloadPath, std::string downloadManifestFilePath, std::string streamingPath,
             std::string streamingManifestPath);

    // The manifest

    bool HadInited() const { return manifest.has_value(); }
    /// Puts the package's manifest in force unless another is.
    void TryUseBuiltInManifest();
    /// Open archives stay open.
    void SetManifest(std::optional<ArchiveManifest> manifest);
    /// Empty bytes, or damaged ones (which are logged), leave no manifest in force and give false.
    bool ReloadManifest(std::span<const uint8_t> bytes);
    static std::optional<ArchiveManifest> LoadArchiveManifestFromFile(const std::string& path);

    /// An ABCacheLevel, or any number that a name of the form "d_<number>/…" gives.
    static int32_t GetCacheLevel(const std::string& abName);
    bool IsABExist(const std::string& abName) const { return FindRecord(abName) != nullptr; }
    /// Both are null for an archive that is not listed, and good until the manifest changes.
    const std::string* GetABFileName(const std::string& abName) const;
    const std::vector<std::string>* GetDependencies(const std::string& abName) const;

    // Files

    bool IsABFileExist(const std::string& abName) const;
    /// The path in the package, or else in the download folder whether or not the file is there.
    std::optional<std::string> GetABFilePath(const std::string& abName) const;
    /// The archives whose file is not present, sorted by name.
    std::vector<std::string> GetMissingFileABList() const;
    /// A downloaded file that proves damaged is removed, and fetched anew from here.
    void SetServerUrl(std::string url) { serverUrl = std::move(url); }

    // Opening

    /// Opens it at once, without its dependencies. A failure is logged and gives null.
    ArchivePtr Load(const std::string& abName);
    ArchivePtr TryGetBundle(const std::string& abName) const;
    bool IsHadLoaded(const std::string& abName) const { return loadedBundles.contains(abName); }
    bool CheckAllDependsLoaded(const std::string& abName) const;
    /// Appends them, the last dependency first.
    void GetAllDependsNotLoaded(const std::string& abName, std::vector<std::string>& outList) const;
    /// The archive once it and its dependencies are open. After the time-out, missing ones are logged and ignored.
    ArchivePtr TryGetCompleteBundle(const std::string& abName, bool isLoadDependsTimeOut) const;

    /// Whether the archive is open or being opened afterwards.
    bool TryStartLoadFromFileAsync(const std::string& abName);
    /// Once a frame.
    void UpdateLoadingBundles();
    /// Its opening failed in the last UpdateLoadingBundles.
    bool HasJustFailed(const std::string& abName) const { return justFailed.contains(abName); }

    // Closing

    int32_t GetNeedUnloadedBundlesCount() const { return static_cast<int32_t>(needUnloadedBundles.size()); }
    /// Closes the archives that were opened first; a count below 1 means all. Gives the number closed.
    int32_t UnloadAllLowLevelBundles(int32_t maxUnloadCount) {
        return CloseQueued(needUnloadedBundles, maxUnloadCount);
    }
    /// Closes those of the second queue.
    void UnloadAllHighLevelBundles() { CloseQueued(needUnloadedBundlesHigh, 0); }
    /// Logs an error and gives false when it is not open.
    bool Unload(const std::string& abName);

    /// A second closing queue, which idle closing passes over. The loader itself adds nothing to it.
    std::deque<std::string> needUnloadedBundlesHigh;

private:
    struct Opening {
        std::string abName;
        ArchiveOpenRequest request;
        /// Of a file that was damaged; the request waits for it.
        std::shared_ptr<ArchiveDownload> replacement{};
    };

    bool InitBuiltInArchives();
    void InitManifest();
    const ArchiveManifest::Record* FindRecord(const std::string& abName) const;
    /// True when it is over, for better or worse.
    bool Advance(Opening& opening);
    void OnBundleLoadFinish(const std::string& abName, ArchivePtr archive);
    /// After a failed opening: removes the downloaded file if it is damaged, and gives the opening of a new one.
    std::optional<Opening> ReplaceIfDamaged(const std::string& abName) const;
    int32_t CloseQueued(std::deque<std::string>& queue, int32_t maxUnloadCount);

    std::map<std::string, ArchivePtr> loadedBundles;
    std::optional<ArchiveManifest> manifest;
    std::set<std::string> abGlobalReference;      // never closed for being idle
    std::deque<std::string> needUnloadedBundles;  // may hold names that have been closed since
    std::string serverUrl;
    std::string downloadPath;
    std::string downloadManifestFilePath;
    std::string streamingPath;
    std::string streamingManifestPath;
    std::vector<Opening> loadingBundles;
    std::set<std::string> justFailed;
    std::set<std::string> streamingABFiles;
    std::optional<ArchiveManifest> builtInManifest;
};

}  // namespace tyrsk
