#pragma once

#include <string>

namespace tyrsk {

/// Removes the manifests and archives of earlier updates from the download folder. Keeps those that were replaced in
/// the last days, because another client that runs in this folder may have started before the update. `manifestFile` is
/// the name of the manifest in use.
void RemoveOldArchives(const std::string& folder, const std::string& manifestFile);

}  // namespace tyrsk
