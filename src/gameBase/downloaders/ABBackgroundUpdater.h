#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "gameBase/downloaders/ArchiveDownload.h"

namespace tyrsk {

/// Downloads the archives that the player did not download at start-up, during play. Automatic downloading, which can
/// be switched on and off, fetches one archive at a time, and pauses after a failure. StartDownloadImmediately fetches
/// an archive that is needed now. A failed download is not repeated until the client restarts.
class ABBackgroundUpdater : public Component {
public:
    /// Empty before TryInitInstance succeeds, and once automatic downloading has tried every file.
    static Ref<ABBackgroundUpdater> Instance();
    /// Returns false when an argument is empty, an instance already exists or no file is missing.
    static bool TryInitInstance(const std::string& url, const std::string& dir);

    void Init(std::string url, std::string dir, const std::vector<std::string>& abList);
    void EnableAutoDownload() { enableAutoDownload = true; }
    void DisableAutoDownload() { enableAutoDownload = false; }

    /// Does nothing if the archive is not in the list of waiting downloads.
    void StartDownloadImmediately(const std::string& abName);
    /// Returns the progress in per cent: 0 while the archive waits, and 100 when its download has ended, even if it
    /// failed.
    int32_t GetDownloadingProgress(const std::string& abName) const;

private:
    void OnUpdate() override;

    std::string downloadUrl;
    std::string saveFileDir;
    std::vector<std::string> waitDownloadList;
    bool enableAutoDownload = false;
    double nextStart = 0;
    std::map<std::string, ArchiveDownload> downloadingRequests;
};

}  // namespace tyrsk
