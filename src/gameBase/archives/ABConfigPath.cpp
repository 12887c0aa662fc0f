#include "gameBase/archives/ABConfigPath.h"

#include <optional>

#include "Zevrin.CoreModule/Errors.h"
#include "engine/system/Platform.h"

namespace tyrsk {
namespace {

struct CurrentPaths : Singleton<CurrentPaths> {
    std::optional<ABConfigPath> paths;
};

}  // namespace

void ABConfigPath::InitGlobalInstance(const std::string& platformName, const std::string& manifestFileName,
                                      const std::string& savePath) {
    if (HadInstance()) return;
    const std::string package = Platform::Instance().assetFolder + "/ab/" + platformName;
    CurrentPaths::Instance().paths = ABConfigPath{
        .ManifestFileName = manifestFileName,
        .PlatformName = platformName,
        .streamingPath = package,
        .streamingManifestPath = package + "/" + platformName,
        .streamingUIPath = package + "/ui",
        .streamingUIManifestPath = package + "/ui/" + platformName,
        .downloadPath = savePath,
        .downloadManifestFilePath = savePath + "/" + platformName,
        .downloadUIPath = savePath + "/ui",
        .downloadUIManifestFilePath = savePath + "/ui/" + platformName,
    };
}

bool ABConfigPath::HadInstance() {
    return CurrentPaths::Instance().paths.has_value();
}

const ABConfigPath& ABConfigPath::Instance() {
    if (!HadInstance()) throw InvalidOperationError("the archive paths have not been set");
    return *CurrentPaths::Instance().paths;
}

}  // namespace tyrsk
