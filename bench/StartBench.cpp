#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <string>
#include <thread>
#include <vector>

#include "Figure.h"
#include "app/AppInitialization.h"
#include "engine/scene/Engine.h"
#include "engine/system/Files.h"
#include "engine/system/Platform.h"
#include "support/core/TestPaths.h"
#include "support/game/Client.h"
#include "support/game/Servers.h"

namespace {

using namespace engine;

constexpr double kBudgetSeconds = 1;
constexpr double kGiveUpSeconds = 30;
/// The benchmark starts itself again as the client. This environment variable then contains the client's folder.
constexpr char kFolderVariable[] = "TYRSK_START_FOLDER";

/// Does the same as the client's main function, but without a window.
[[noreturn]] void RunClientToLogin(const std::string& folder) {
    const Runtime runtime;
    Platform& platform = Platform::Instance();
    platform.dataFolder = platform.configFolder = platform.workingFolder = folder;
    tyrsk::AppInitialization::Launch();
    for (const double start = bench::Now(); !support::Client::IsAtLogin();) {
        if (bench::Now() - start > kGiveUpSeconds) _exit(EXIT_FAILURE);
        Engine::Instance().Step(support::Driver::kFrame);
    }
    _exit(EXIT_SUCCESS);
}

/// Starts a client process and answers its requests until it ends. Returns whether the client reached the login scene.
bool ServeOneStart(support::Servers& servers, const std::string& folder) {
    std::string program = "/proc/self/exe", filter = "--benchmark_filter=^start";
    std::string variable = std::string(kFolderVariable) + "=" + folder;
    char* const arguments[] = {program.data(), filter.data(), nullptr};
    char* const environment[] = {variable.data(), nullptr};
    posix_spawn_file_actions_t quiet;
    posix_spawn_file_actions_init(&quiet);
    posix_spawn_file_actions_addopen(&quiet, STDERR_FILENO, "/dev/null", O_WRONLY, 0);
    pid_t child = 0;
    int status = posix_spawn(&child, program.c_str(), &quiet, nullptr, arguments, environment);
    posix_spawn_file_actions_destroy(&quiet);

    while (status == 0 && waitpid(child, &status, WNOHANG) == 0) {
        servers.web.Update();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return status == 0;
}

void Start(benchmark::State& state) {
    if (const char* folder = std::getenv(kFolderVariable)) RunClientToLogin(folder);

    const Runtime runtime;
    support::Servers servers;
    const support::TempFolder folder;
    Files::WriteAllText(folder / "appConfig.json", servers.web.ClientConfig());
    bool succeeded = ServeOneStart(servers, folder.Path());  // The first start downloads the content.

    std::vector<double> seconds;
    for (auto _ : state) {
        const double start = bench::Now();
        succeeded = succeeded && ServeOneStart(servers, folder.Path());
        seconds.push_back(bench::Now() - start);
    }
    if (!succeeded) return state.SkipWithError("the client did not reach the login scene");
    std::ranges::sort(seconds);
    bench::ReportAtMost("start", seconds[seconds.size() / 2], kBudgetSeconds, "s");
}
BENCHMARK(Start)->Name("start")->Iterations(5);

}  // namespace
