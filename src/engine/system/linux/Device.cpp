#include "engine/system/Device.h"

#include <spawn.h>
#include <unistd.h>

#include <cstring>
#include <fstream>

#include "Zevrin.CoreModule/Logger.h"

namespace engine {

std::string Device::MachineIdentity() {
    std::string identity;
    for (const char* path : {"/etc/machine-id", "/proc/sys/kernel/hostname"}) {
        if (std::ifstream(path) >> identity) break;
    }
    return identity;
}

void LaunchProgram(const std::string& path) {
    char* const arguments[] = {const_cast<char*>(path.c_str()), nullptr};
    pid_t child = 0;
    if (const int error = posix_spawn(&child, path.c_str(), nullptr, nullptr, arguments, environ)) {
        zevrin::Logger::Warn("Cannot start {0}: {1}", path, std::strerror(error));
    }
}

}  // namespace engine
