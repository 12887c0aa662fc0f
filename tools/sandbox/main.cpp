#include <chrono>
#include <csignal>
#include <cstdio>
#include <exception>
#include <string>
#include <thread>

#include "Zevrin.CoreModule/Logger.h"
#include "engine/system/Files.h"
#include "sandbox/Sandbox.h"
#include "sandbox/WebServer.h"

namespace {

constexpr auto kUpdateInterval = std::chrono::milliseconds(10);

volatile std::sig_atomic_t stopping = 0;

void Serve(const std::string& contentFolder, const std::string& clientConfigFile) {
    const zevrin::Runtime runtime;
    sandbox::Sandbox servers;
    servers.LoadContent(contentFolder);
    sandbox::WebServer web(servers, contentFolder + "/server");
    engine::Files::WriteAllText(clientConfigFile, web.ClientConfig());
    std::fprintf(stderr, "sandbox: serving at %s\n", web.Url().c_str());

    for (auto previous = std::chrono::steady_clock::now(); !stopping;) {
        std::this_thread::sleep_for(kUpdateInterval);
        const auto now = std::chrono::steady_clock::now();
        web.Update();
        servers.Update(std::chrono::duration<float>(now - std::exchange(previous, now)).count());
    }
}

}  // namespace

int main(int argc, char** argv) {
    if (argc != 3) {
        std::fputs(
            "usage: tyrsk-sandbox PACKED_CONTENT CLIENT_CONFIG\n"
            "Serves until it is interrupted. Once it is ready, CLIENT_CONFIG is an appConfig.json that leads to it.\n",
            stderr);
        return 2;
    }
    for (const int signal : {SIGINT, SIGTERM}) std::signal(signal, [](int) { stopping = 1; });
    const auto print = [](const std::string& text) { std::fprintf(stderr, "sandbox: %s\n", text.c_str()); };
    zevrin::Logger::SetWarnHandler(print);
    zevrin::Logger::SetErrorHandler(print);
    try {
        Serve(argv[1], argv[2]);
    } catch (const std::exception& error) {
        print(error.what());
        return 1;
    }
}
