#pragma once

#include <array>
#include <deque>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "gameBase/downloaders/ArchiveDownload.h"

namespace tyrsk {

/// Downloads a list of archive files, two at a time. One that fails goes to the end of the queue, up to five tries. All
/// end at the first that cannot be written.
class ABUpdaterDownLoadProcessor : public Component {
public:
    /// On a node of its own in the current scene.
    static ABUpdaterDownLoadProcessor* Create(std::string urlRoot, std::string saveDir,
                                              const std::vector<std::string>& files);

    bool IsFinished() const;
    int64_t DownloadedBytes() const;

    /// The files that were given up.
    std::vector<std::string> downloadFaileds;
    /// Why a file could not be written; empty while none has failed so.
    std::string storageError;

private:
    using Lane = std::optional<ArchiveDownload>;

    void OnUpdate() override;
    void Collect(Lane& lane);

    std::string urlRoot;
    std::string saveDir;
    std::deque<std::string> downloadQueue;
    std::map<std::string, int> downloadFailedsTimes;
    int64_t downloadedFileBytes = 0;
    std::array<Lane, 2> lanes;
};

}  // namespace tyrsk
