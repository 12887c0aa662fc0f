#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <exception>
#include <string>
#include <string_view>

#include "Zevrin.CoreModule/Logger.h"
#include "Zevrin.CoreModule/Paths.h"
#include "Zevrin.CoreModule/Runtime.h"
#include "Zevrin.CoreModule/System.h"
#include "engine/render/Display.h"
#include "engine/system/LogOutput.h"
#include "engine/system/Platform.h"
#include "gameConfigs/AppConfig.h"
#include "sandbox/Play.h"

namespace {

constexpr char kUsage[] =
    "usage: tyrsk-sandbox PACKED_CONTENT CLIENT_CONFIG\n"
    "Serves until it is interrupted. Once it is ready, CLIENT_CONFIG is an appConfig.json that leads to it.\n"
    "\n"
    "usage: tyrsk-sandbox --play [PLAYER]\n"
    "Also opens the client beside it, and ends with the last client. The players' folders are in TYRSK_PLAY_FOLDER, or "
    "in\n"
    "\"players\" beside the program's folder.\n";

volatile std::sig_atomic_t stopping = 0;

std::string PlayersFolder() {
    using namespace zevrin;
    const char* chosen = std::getenv("TYRSK_PLAY_FOLDER");
    return chosen ? chosen : Paths::Parent(Paths::Parent(System::ProgramPath())) + "/players";
}

void ReportFailure(const std::string& reason) {
    const std::string log = engine::LogOutput::Path();
    engine::Display::ShowFailure("Tyrsk", "游戏无法启动。\n\n" + reason + (log.empty() ? "" : "\n\n日志文件：" + log));
}

}  // namespace

int main(int argc, char** argv) {
    const bool plays = argc > 1 && argv[1] == std::string_view("--play");
    if (plays ? argc > 3 : argc != 3) {
        std::fputs(kUsage, stderr);
        return 2;
    }
    for (const int signal : {SIGINT, SIGTERM}) std::signal(signal, [](int) { stopping = 1; });
    const auto print = [](const std::string& text) { engine::LogOutput::WriteLine("sandbox: " + text); };
    zevrin::Logger::SetWarnHandler(print);
    zevrin::Logger::SetErrorHandler(print);
    const auto mayContinue = [] { return !stopping; };
    try {
        const zevrin::Runtime runtime;
        engine::LogOutput::Open(engine::Platform::Instance().dataFolder, "tyrsk-sandbox",
                                tyrsk::GameVersion::engineVersion);
        if (plays) return sandbox::Play(PlayersFolder(), argc > 2 ? argv[2] : "", mayContinue);
        sandbox::Serve(argv[1], argv[2], mayContinue);
    } catch (const std::exception& error) {
        engine::LogOutput::WriteLine(std::string("error: ") + error.what());
        if (plays) ReportFailure(error.what());
        return 1;
    }
}
