#pragma once

#include <string>
#include <vector>

namespace pack {

/// Checks what the tables and maps refer to: other records, and the packed assets in `outputFolder`. Returns a message
/// of the form "file:line: message" for each reference to something that does not exist.
std::vector<std::string> FindBrokenReferences(const std::string& contentFolder, const std::string& outputFolder);

}  // namespace pack
