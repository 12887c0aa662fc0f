#pragma once

#include <string>

#include "gameBase/Prelude.h"

namespace tyrsk {

/// The paths of the archives in the installed package (`streaming…`) and of the downloaded archives (`download…`).
struct ABConfigPath {
    std::string ManifestFileName;  ///< the manifest's file name on the update server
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
    /// Throws if InitGlobalInstance has not been called.
    static const ABConfigPath& Instance();
};

}  // namespace tyrsk
