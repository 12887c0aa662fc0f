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
    return downloadQueue.empty() && std::ranges::none_of(slots, &DownloadSlot::has_value);
}

int64_t ABUpdaterDownLoadProcessor::DownloadedBytes() const {
    int64_t bytes = downloadedFileBytes;
    for (const DownloadSlot& slot : slots) bytes += slot ? slot->DownloadedBytes() : 0;
    return bytes;
}

void ABUpdaterDownLoadProcessor::OnUpdate() {
    for (DownloadSlot& slot : slots) {
        if (slot) PollSlot(slot);
        if (slot || downloadQueue.empty()) continue;
        slot.emplace(urlRoot, saveDir, downloadQueue.front());
        downloadQueue.pop_front();
    }
}

void ABUpdaterDownLoadProcessor::PollSlot(DownloadSlot& slot) {
    const HttpResult result = slot->Poll();
    if (result == HttpResult::InProgress) return;
    const std::string& file = slot->FileName();
    if (result == HttpResult::Success) {
        downloadedFileBytes += ABFileSetting::Instance().TryGetFileSize(file);
    } else if (result == HttpResult::StorageError) {
        storageError = slot->ErrorText();
        downloadQueue.clear();
    } else {
        Logger::Error("下载文件失败!Error[{0}],file:{1}", ToString(result), file);
        if (++downloadFailedsTimes[file] < kMaxTries) {
            downloadQueue.push_back(file);
        } else {
            downloadFaileds.push_back(file);
        }
    }
    slot.reset();
}

}  // namespace tyrsk
