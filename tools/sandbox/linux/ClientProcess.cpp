#include "sandbox/ClientProcess.h"

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdlib>
#include <cstring>

#include "Zevrin.CoreModule/Errors.h"
#include "engine/system/Files.h"

namespace sandbox {

/// Lets the client find the address of the player's input method, although it has a configuration folder of its own.
static void LinkInputMethod(const std::string& configFolder) {
    const char *base = std::getenv("XDG_CONFIG_HOME"), *home = std::getenv("HOME");
    const std::string source = base ? base : std::string(home ? home : "") + "/.config", link = configFolder + "/ibus";
    engine::Files::CreateFolder(configFolder);
    unlink(link.c_str());
    [[maybe_unused]] const int failed = symlink((source + "/ibus").c_str(), link.c_str());
}

ClientProcess::ClientProcess(const std::string& program, const std::string& folder) {
    const std::string config = folder + "/config";
    LinkInputMethod(config);
    std::string arguments[] = {"env", "--chdir=" + folder, "XDG_DATA_HOME=" + folder + "/data",
                               "XDG_CONFIG_HOME=" + config, program};
    char* pointers[std::size(arguments) + 1] = {};
    for (size_t i = 0; i < std::size(arguments); ++i) pointers[i] = arguments[i].data();
    pid_t child = 0;
    const int error = posix_spawnp(&child, "env", nullptr, nullptr, pointers, environ);
    if (error) throw zevrin::IOError("无法启动 " + program + "：" + std::strerror(error));
    process = child;
}

ClientProcess::~ClientProcess() {
    if (ExitCode()) return;
    kill(static_cast<pid_t>(process), SIGTERM);  // For the client, this is the same as closing its window.
    waitpid(static_cast<pid_t>(process), nullptr, 0);
}

std::optional<int> ClientProcess::ExitCode() {
    int status = 0;
    if (!exitCode && waitpid(static_cast<pid_t>(process), &status, WNOHANG) != 0) {
        exitCode = WIFEXITED(status) ? WEXITSTATUS(status) : 128 + WTERMSIG(status);
    }
    return exitCode;
}

}  // namespace sandbox
