#include "engine/system/Device.h"

#include <spawn.h>
#include <unistd.h>

#include <cstring>
#include <filesystem>
#include <fstream>

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Logger.h"
#include "engine/system/Crypto.h"

namespace engine {

using namespace zevrin;

namespace {

std::string MachineIdentity() {
    std::string identity;
    for (const char* path : {"/etc/machine-id", "/proc/sys/kernel/hostname"}) {
        if (std::ifstream(path) >> identity) break;
    }
    return identity;
}

}  // namespace

Device::Device() {
    uniqueIdentifier = Crypto::ToHex(Crypto::HmacSha1(AsBytes(applicationIdentifier), AsBytes(MachineIdentity())));
}

std::string Device::ProgramPath() {
    std::error_code error;
    const std::string path = std::filesystem::read_symlink("/proc/self/exe", error);
    if (error) throw IOError("Cannot find the running program: " + error.message());
    // The system adds this to the path when the program's file has been replaced.
    constexpr std::string_view kReplaced = " (deleted)";
    return path.ends_with(kReplaced) ? path.substr(0, path.size() - kReplaced.size()) : path;
}

void LaunchProgram(const std::string& path) {
    char* const arguments[] = {const_cast<char*>(path.c_str()), nullptr};
    pid_t child = 0;
    if (const int error = posix_spawn(&child, path.c_str(), nullptr, nullptr, arguments, environ)) {
        Logger::Warn("Cannot start {0}: {1}", path, std::strerror(error));
    }
}

}  // namespace engine
