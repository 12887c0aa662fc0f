#pragma once

#include <string>

/// Replaces files that clients are using, for program updates.
namespace engine::Installation {

/// Moves the file `from` to `to`. The old file stays as "NAME.old", and clients that run it or have it open can
/// continue. On Windows, `to` is missing for a moment. If the computer fails just then, "NAME.old" must get its name
/// back by hand. Throws IOError when it cannot replace the file, and then leaves the old one in place.
void Replace(const std::string& from, const std::string& to);

/// Removes files that were in use when an update made room for newer ones. Keeps those that still are.
void RemoveUnusedFiles();

}  // namespace engine::Installation
