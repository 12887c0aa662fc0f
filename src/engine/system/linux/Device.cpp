#include "engine/system/Device.h"

#include <spawn.h>
#include <unistd.h>

#include <cstring>
#include <fstream>

#include "Zevrin.CoreModule/Errors.h"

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
        throw zevrin::IOError("无法启动 " + path + "：" + std::strerror(error));
    }
}

}  // namespace engine
