#pragma once

#include <atomic>
#include <optional>
#include <string>
#include <thread>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/system/FileLock.h"
#include "engine/system/Http.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

class ConfigFileUnpack;

/// One attempt to download a newer engine-code package and unpack it into the folder that the platform SDK names.
/// Nothing is written unless the package is signed, is no configuration, and has no name that leaves that folder.
/// As long as it lives, the other clients in the working folder wait with theirs.
class EngineCodeFileUpdater : public Component {
public:
    /// The SDK must have a path for that version.
    static EngineCodeFileUpdater* StartNew(const std::string& engineCodeVersion);

    /// Only once. Another client in the folder may have installed the package meanwhile; then there is nothing to do.
    void StartDownloadFile();
    /// 0 to 1, of the download and then of the unpacking.
    float Progress() const { return IsUnpacking() ? unpacked.load() : download ? download->Progress() : 0; }
    bool IsUnpacking() const { return unpacking.joinable(); }
    /// A failure becomes the Error, unless there is one.
    void ClearEngineCodeFileSaveDirectory();

    bool IsFinished = false;
    std::optional<std::string> Error;

private:
    void Init(const std::string& engineCodeVersion);
    Routine Install();
    /// Beside the frames.
    void Unpack(const ConfigFileUnpack& pack, const std::stop_token& stop);

    std::string engineCodeFileSaveDirectory;
    std::string downloadEngineCodeFileUrl;
    bool hasStarted = false;
    FileLock installing;
    std::optional<HttpRequest> download;
    std::atomic<float> unpacked = 0;
    std::jthread unpacking;  // ends before what it uses does
};

}  // namespace tyrsk
