#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "gameBase/downloaders/ArchiveDownload.h"

namespace tyrsk {

/// Fetches, during play, the archives that the player left out at start-up: one at a time while it is switched on, and
/// any one at once when it is needed. A failed download is not tried again before the next start.
class ABBackgroundUpdater : public Component {
public:
    /// Empty when nothing was missing, and again once it has fetched everything.
    static Ref<ABBackgroundUpdater> Instance();
    /// False when an argument is empty, when there is one already, or when no file is missing.
    static bool TryInitInstance(const std::string& url, const std::string& dir);

    void Init(std::string url, std::string dir, const std::vector<std::string>& abList);
    void EnableAutoDownload() { enableAutoDownload = true; }
    void DisableAutoDownload() { enableAutoDownload = false; }

    /// Does nothing unless the archive is waiting.
    void StartDownloadImmediately(const std::string& abName);
    /// 0 while it waits; 100 when it is neither waiting nor in transfer, which includes a failure.
    int32_t GetDownloadingProgress(const std::string& abName) const;

private:
    void OnUpdate() override;

    std::string downloadUrl;
    std::string saveFileDir;
    std::vector<std::string> waitDownloadList;
    bool enableAutoDownload = false;
    std::map<std::string, ArchiveDownload> downloadingRequests;
};

}  // namespace tyrsk
