#include "engine/system/FolderLocks.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <utility>

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Logger.h"
#include "engine/system/Files.h"

namespace engine {

bool FolderLocks::Claim(const std::string& folder) {
    if (held.contains(folder)) return true;
    try {
        Files::CreateFolder(folder);
    } catch (const zevrin::IOError& error) {
        zevrin::Logger::Warn(error.what());
    }
    const int file = open(Files::Resolve(folder).c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (file < 0) return true;
    if (flock(file, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
        close(file);
        return false;
    }
    held.emplace(folder, file);
    return true;
}

void FolderLocks::Release() {
    for (const auto& [folder, file] : std::exchange(held, {})) close(file);
}

}  // namespace engine
