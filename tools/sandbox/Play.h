#pragma once

#include <functional>
#include <string>

namespace sandbox {

/// Returns false when the program is to end.
using MayContinue = std::function<bool()>;

/// Runs all servers. Once they are ready, writes their addresses to `clientConfigFile`, an appConfig.json.
void Serve(const std::string& contentFolder, const std::string& clientConfigFile, const MayContinue& mayContinue);

/// Opens a client for a player without a server, and returns its exit code. Also runs the servers, unless another
/// process does so already. The process with the servers ends with the last client.
///
/// Each player has a folder below `playersFolder`. An empty `player` means the first one who does not play yet.
int Play(const std::string& playersFolder, const std::string& player, const MayContinue& mayContinue);

}  // namespace sandbox
