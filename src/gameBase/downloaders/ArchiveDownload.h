#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/system/FileLock.h"
#include "engine/system/Http.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// One archive file on its way to the disk. It is written under a temporary name and takes its own, which is its MD5,
/// only once it has proved to match that. So a file that is there is whole. Of two clients in one folder the second
/// waits, and finds it there.
class ArchiveDownload {
public:
    /// `fileName` comes from a manifest, which holds nothing but digests.
    ArchiveDownload(const std::string& urlRoot, const std::string& saveDir, std::string fileName);

    /// Once a frame, until it gives something other than InProgress. On Success the file is in place.
    HttpResult Poll();

    const std::string& FileName() const { return fileName; }
    /// Of a download that has failed.
    const std::string& ErrorText() const { return request->ErrorText(); }
    int64_t DownloadedBytes() const { return request ? request->DownloadedBytes() : 0; }
    float Progress() const { return request ? request->Progress() : 0; }

private:
    /// False while there is nothing to do: another client is fetching the file, or has.
    bool TryStart();
    bool MoveIntoPlace() const;

    std::string fileName;
    std::string url;
    std::string target;
    std::string temporary;
    FileLock lock;
    std::optional<HttpRequest> request;
};

}  // namespace tyrsk
