#include "engine/system/FileLock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <filesystem>
#include <utility>

#include "engine/system/Files.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

bool IsStillThere(int file, const fs::path& path) {
    struct stat opened, there;
    return fstat(file, &opened) == 0 && stat(path.c_str(), &there) == 0 && opened.st_dev == there.st_dev &&
           opened.st_ino == there.st_ino;
}

}  // namespace

bool FileLock::TryTake(const std::string& path) {
    Release();
    const fs::path resolved = Files::Resolve(path);
    std::error_code ignored;
    fs::create_directories(resolved.parent_path(), ignored);
    const int access = Files::FolderExists(path) ? O_RDONLY : O_RDWR | O_CREAT;
    const int file = open(resolved.c_str(), access | O_CLOEXEC, 0666);
    handle = file;
    if (file < 0) return true;
    const bool isTaken = flock(file, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
    // The previous owner of the lock may have removed the file, or replaced it by another with the same name.
    if (!isTaken && IsStillThere(file, resolved)) return true;
    Release();
    return false;
}

void FileLock::Release() {
    if (handle >= 0) close(static_cast<int>(std::exchange(handle, -1)));
}

}  // namespace engine
