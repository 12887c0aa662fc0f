#pragma once

#include <string>

#include "gameBase/Prelude.h"

namespace tyrsk {

/// Where the archives of the package and the downloaded archives lie.
struct ABConfigPath {
    std::string ManifestFileName;  ///< the name under which the update server offers the manifest
    std::string PlatformName;      ///< "windows", "android" or "ios"
    std::string streamingPath;
    std::string streamingManifestPath;
    std::string streamingUIPath;
    std::string streamingUIManifestPath;
    std::string downloadPath;
    std::string downloadManifestFilePath;
    std::string downloadUIPath;
    std::string downloadUIManifestFilePath;

    /// Only the first call has an effect.
    static void InitGlobalInstance(const std::string& platformName, const std::string& manifestFileName,
                                   const std::string& savePath);
    static bool HadInstance();
    /// Throws before InitGlobalInstance.
    static const ABConfigPath& Instance();
};

}  // namespace tyrsk
