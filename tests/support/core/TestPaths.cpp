#include "support/core/TestPaths.h"

#include <cstdlib>
#include <filesystem>
#include <stdexcept>

namespace support {

namespace fs = std::filesystem;

// Uses the path of the running program. With a path that is compiled in, checkouts could not share their compiled
// files.
static fs::path BuildFolder() {
    return fs::read_symlink("/proc/self/exe").parent_path().parent_path();
}

std::string SourcePath(const std::string& relative) {
    return BuildFolder().parent_path().parent_path() / relative;
}

std::string BuildPath(const std::string& relative) {
    return BuildFolder() / relative;
}

TempFolder::TempFolder() : path(fs::temp_directory_path() / "tyrsk-XXXXXX") {
    if (!mkdtemp(path.data())) throw std::runtime_error("cannot create " + path);
}

TempFolder::~TempFolder() {
    std::error_code ignored;
    fs::remove_all(path, ignored);
}

}  // namespace support
