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

/// Downloads a newer engine-code package once, and unpacks it into the folder that the platform SDK names. Unpacks
/// nothing unless the package is signed, has the requested version, and has only file names that stay inside that
/// folder. While this component exists, other clients in the same working folder wait with their own installation.
class EngineCodeFileUpdater : public Component {
public:
    /// Creates an updater for this version. Throws when the SDK has no path for the version.
    static EngineCodeFileUpdater* StartNew(const std::string& engineCodeVersion);

    /// Starts the installation. Later calls do nothing. Downloads nothing if an earlier client has left the complete
    /// package, or if another client in the same working folder installs the package while this client waits for it.
    void StartDownloadFile();
    /// Rises from 0 to 1 during the download, and again during the unpacking.
    float Progress() const { return IsUnpacking() ? unpacked.load() : download ? download->Progress() : 0; }
    bool IsUnpacking() const { return unpacking.joinable(); }
    /// Removes all files from the folder for the package. Stores a failure in Error, unless there already is one.
    void ClearEngineCodeFileSaveDirectory();

    bool IsFinished = false;
    std::optional<std::string> Error;

private:
    void Init(const std::string& engineCodeVersion);
    Routine Install();
    /// Runs on the thread `unpacking`.
    void Unpack(const ConfigFileUnpack& pack, const std::stop_token& stop);

    std::string version;
    std::string engineCodeFileSaveDirectory;
    std::string downloadEngineCodeFileUrl;
    bool hasStarted = false;
    FileLock installing;
    std::optional<HttpRequest> download;
    std::atomic<float> unpacked = 0;
    std::jthread unpacking;  // the last member, so that the thread ends before the members that it uses
};

}  // namespace tyrsk
