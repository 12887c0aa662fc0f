#include "gameBase/downloaders/ABUpdaterDownLoadProcessor.h"

#include <algorithm>

#include "Zevrin.CoreModule/Logger.h"
#include "engine/scene/Node.h"
#include "gameBase/downloaders/ABFileSetting.h"

namespace tyrsk {

constexpr int kMaxTries = 5;

ABUpdaterDownLoadProcessor* ABUpdaterDownLoadProcessor::Create(std::string urlRoot, std::string saveDir,
                                                               const std::vector<std::string>& files) {
    auto* processor = Node::Create("ABUpdaterDownLoadProcessor")->Add<ABUpdaterDownLoadProcessor>();
    processor->urlRoot = std::move(urlRoot);
    processor->saveDir = std::move(saveDir);
    processor->downloadQueue.assign(files.begin(), files.end());
    return processor;
}

bool ABUpdaterDownLoadProcessor::IsFinished() const {
    return downloadQueue.empty() && std::ranges::none_of(lanes, &Lane::has_value);
}

int64_t ABUpdaterDownLoadProcessor::DownloadedBytes() const {
    int64_t bytes = downloadedFileBytes;
    for (const Lane& lane : lanes) bytes += lane ? lane->DownloadedBytes() : 0;
    return bytes;
}

void ABUpdaterDownLoadProcessor::OnUpdate() {
    for (Lane& lane : lanes) {
        if (lane) Collect(lane);
        if (lane || downloadQueue.empty()) continue;
        lane.emplace(urlRoot, saveDir, downloadQueue.front());
        downloadQueue.pop_front();
    }
}

void ABUpdaterDownLoadProcessor::Collect(Lane& lane) {
    const HttpResult result = lane->Poll();
    if (result == HttpResult::InProgress) return;
    const std::string& file = lane->FileName();
    if (result == HttpResult::Success) {
        downloadedFileBytes += ABFileSetting::Instance().TryGetFileSize(file);
    } else if (result == HttpResult::StorageError) {
        storageError = lane->ErrorText();
        downloadQueue.clear();
    } else {
        Logger::Error("下载文件失败!Error[{0}],file:{1}", ToString(result), file);
        if (++downloadFailedsTimes[file] < kMaxTries) {
            downloadQueue.push_back(file);
        } else {
            downloadFaileds.push_back(file);
        }
    }
    lane.reset();
}

}  // namespace tyrsk
