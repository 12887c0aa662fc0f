#include "support/game/Client.h"

#include "Zevrin.CoreModule/Random.h"
#include "app/AppInitialization.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Scene.h"
#include "engine/system/Files.h"
#include "engine/system/Http.h"
#include "engine/system/Platform.h"
#include "gameConfigs/AppConfig.h"
#include "gameCore/ui/LoadingView.h"
#include "gameCore/ui/dialogs/MessageBox.h"
#include "support/game/Servers.h"

namespace support {

using namespace tyrsk;

namespace {

/// HTTP requests have a time limit in real time, which would be too short on a busy machine.
constexpr float kHttpTimeoutScale = 10;
constexpr int kMaxStartUpFrames = 20'000;

}  // namespace

Client::Client(Servers& servers, const std::string& folder) : servers(servers) {
    Platform& platform = Platform::Instance();
    platform.dataFolder = platform.configFolder = platform.workingFolder = folder;
    Files::WriteAllText("appConfig.json", servers.web.ClientConfig());
    HttpClient::Instance().timeoutScale = kHttpTimeoutScale;
    Clock::Set(servers.server.Inside(Clock::UtcNow));
    servers.clients.push_back(this);
    // Waits in each frame until new connections are established. Otherwise it would depend on the machine's speed
    // whether this frame already uses them.
    Engine::Instance().AddHook(Phase::Loads, nullptr, Servers::AwaitConnects);
    Random::InitState(servers.clients.size());
}

Client::~Client() {
    std::erase(servers.clients, this);
}

void Client::Launch() {
    MakeCurrent();
    AppInitialization::Launch();
    if (Platform::IsMobile()) AppConfig::OverwriteInstance(servers.web.ClientConfig());  // phones do not read the file
}

bool Client::IsAtLogin() {
    return Scene::Current().Name() == "login" && !Scene::FindComponent<LoadingView>();
}

bool Client::RunUpdater(Target::Where where) {
    for (int frame = 0; frame < kMaxStartUpFrames; ++frame) {
        Step();
        if (IsAtLogin()) return true;
        if (Scene::Current().Name() != "login" && Scene::FindComponent<MessageBoxView>()) return false;
    }
    Fail(where, "start-up neither reached the login scene nor showed a prompt");
}

void Client::StartToLogin(Target::Where where) {
    Launch();
    if (!RunUpdater(where)) Fail(where, "start-up stopped at a prompt");
}

void Client::AfterFrame() {
    servers.FinishFrame(*this);
}

}  // namespace support
