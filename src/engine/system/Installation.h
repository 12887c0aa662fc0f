#pragma once

#include <string>

#include "Zevrin.CoreModule/Errors.h"

/// Replaces files that clients are using, for program updates.
namespace engine::Installation {

/// Another program, such as a virus scanner, does not let the client move a file.
struct FileInUseError : zevrin::IOError {
    using IOError::IOError;
};

/// Throws FileInUseError if another program does not let the client move the file. Does nothing if there is no file.
void RequireFree(const std::string& path);

/// Moves the file `from` to `to`. The old file stays as "NAME.old", and clients that run it or have it open can
/// continue. On Windows, `to` is missing for a moment. If the computer fails just then, "NAME.old" must get its name
/// back by hand. Throws FileInUseError or IOError when it cannot replace the file, and then leaves the old one in
/// place.
void Replace(const std::string& from, const std::string& to);

/// Removes files that were in use when an update made room for newer ones. Keeps those that still are.
void RemoveUnusedFiles();

}  // namespace engine::Installation
