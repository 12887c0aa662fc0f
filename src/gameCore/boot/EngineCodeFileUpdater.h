#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/system/Http.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// One attempt to download a newer engine-code package and unpack it into the folder that the platform SDK names.
/// Nothing is written unless the package is signed, is no configuration, and has no name that leaves that folder.
class EngineCodeFileUpdater : public Component {
public:
    /// Empties the save folder. The SDK must have a path for that version.
    static EngineCodeFileUpdater* StartNew(const std::string& engineCodeVersion);

    /// Does nothing while a download runs.
    void StartDownloadFile();
    /// 0 to 1.
    float Progress() const { return downloadingProgress ? downloadingProgress->Progress() : 0; }
    /// A failure becomes the Error, unless there is one.
    void ClearEngineCodeFileSaveDirectory();

    bool IsFinished = false;
    std::optional<std::string> Error;

private:
    void Init(const std::string& engineCodeVersion);
    Routine Download();
    void Save(const std::vector<uint8_t>& package);

    std::string engineCodeFileSaveDirectory;
    std::string downloadEngineCodeFileUrl;
    std::optional<HttpRequest> downloadingProgress;
};

}  // namespace tyrsk
