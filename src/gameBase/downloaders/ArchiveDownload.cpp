#include "gameBase/downloaders/ArchiveDownload.h"

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Logger.h"
#include "Zevrin.CoreModule/Strings.h"
#include "engine/assets/ArchiveRequests.h"
#include "engine/system/Crypto.h"
#include "engine/system/Files.h"
#include "gameBase/downloaders/ABFileSetting.h"

namespace tyrsk {
namespace {

const std::string& Cleared(const std::string& path) {
    try {
        Files::Remove(path);
    } catch (const IOError& error) {
        Logger::Error(error);
    }
    return path;
}

int64_t MostBytes(const std::string& fileName) {
    const int32_t listed = ABFileSetting::Instance().TryGetFileSize(fileName);
    return listed > 0 ? listed : ArchiveOpenRequest::kMaxBytes;
}

}  // namespace

ArchiveDownload::ArchiveDownload(const std::string& urlRoot, const std::string& saveDir, std::string name)
    : fileName(std::move(name)),
      target(Files::Resolve(saveDir + "/" + fileName)),
      temporary(target + ".tmp"),
      request({.url = urlRoot + "/" + fileName, .downloadPath = Cleared(temporary), .maxBytes = MostBytes(fileName)}) {}

HttpResult ArchiveDownload::Poll() {
    if (!request.IsDone() || !request.Succeeded()) return request.Result();
    if (MoveIntoPlace()) return HttpResult::Success;
    Cleared(temporary);
    return HttpResult::DataProcessingError;
}

bool ArchiveDownload::MoveIntoPlace() const {
    try {
        if (!EqualsIgnoreCase(Crypto::Md5HexOfFile(temporary), fileName)) return false;
        Files::Move(temporary, target);
        return true;
    } catch (const IOError& error) {
        Logger::Warn(error.what());
        return false;
    }
}

}  // namespace tyrsk
