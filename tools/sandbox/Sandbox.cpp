#include "sandbox/Sandbox.h"

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Logger.h"
#include "engine/system/Platform.h"
#include "gameConfigs/AppConfig.h"
#include "gameConfigs/ConfigsLoader.h"
#include "gameProtocal/__ClassList.h"
#include "sandbox/Socket.h"

namespace sandbox {
namespace {

struct Host : Singleton<Host> {
    Sandbox* sandbox = nullptr;
};

/// Creates a runtime without making it the current one of this thread.
std::unique_ptr<Runtime> MakeRuntimeAside() {
    Runtime* const outer = Runtime::TryCurrent();
    auto runtime = std::make_unique<Runtime>();
    if (outer) outer->MakeCurrent();
    return runtime;
}

}  // namespace

Sandbox& Sandbox::Current() {
    return *Host::Instance().sandbox;
}

Sandbox::Sandbox() : runtime(MakeRuntimeAside()) {
    __ClassList::EnsureInitialized();
    for (auto& listener : listeners) listener = std::make_unique<Listener>();
    Inside([this] { Host::Instance().sandbox = this; });
}

Sandbox::~Sandbox() = default;

void Sandbox::LoadContent(const std::string& folder) {
    const Runtime::Scope scope(*runtime);
    engine::Platform::Instance().assetFolder = folder + "/package";
    AppConfig::Instance().ConfigsPath = folder + "/configs";
    ConfigsLoader::Instance().Init(0, {}, {});
    ConfigsLoader::Instance().LoadAllConfigs();
}

void Sandbox::Update(float seconds) {
    const Runtime::Scope scope(*runtime);
    AcceptAndServe();
    Raise(Tick{seconds});
    for (const auto& session : sessions) session->Flush(seconds);
}

void Sandbox::Exchange() {
    const Runtime::Scope scope(*runtime);
    AcceptAndServe();
    for (const auto& session : sessions) session->Flush(0);
}

void Sandbox::AcceptAndServe() {
    for (size_t kind = 0; kind < listeners.size(); ++kind) {
        while (auto socket = listeners[kind]->Accept()) {
            sessions.push_back(std::make_unique<Session>(static_cast<ServerKind>(kind), std::move(socket)));
            sessions.back()->delay = delay;
            sessions.back()->late = late;
            closedPorts.erase(sessions.back()->peerPort);
        }
    }
    for (const auto& session : sessions) Serve(*session);
    DropClosedSessions();
}

void Sandbox::Serve(Session& session) {
    while (const PacketPtr packet = session.Receive()) {
        if (recording) received.push_back(packet);
        const auto replaced = overrides.find(packet->msgDataTypeCode);
        if (replaced == overrides.end() && !obeysRules) continue;
        const Answer* answer =
            replaced != overrides.end() ? &replaced->second : Rules::FindAnswer(packet->msgDataTypeCode);
        if (!answer) Logger::Warn("sandbox: no ANSWER for {0}", *packet);
        try {
            if (answer) Answer{*answer}(session, *packet);  // a copy, because an override may remove itself
        } catch (const std::exception& error) {
            Logger::Error(error);
        }
    }
}

void Sandbox::DropClosedSessions() {
    for (size_t i = sessions.size(); i-- > 0;) {
        if (sessions[i]->IsOpen()) continue;
        Raise(SessionClosed{*sessions[i]});
        if (!sessions[i]->cut) closedPorts.insert(sessions[i]->peerPort);
        sessions.erase(sessions.begin() + static_cast<ptrdiff_t>(i));
    }
}

int Sandbox::Port(ServerKind kind) const {
    return listeners[static_cast<size_t>(kind)]->Port();
}

std::string Sandbox::Address(ServerKind kind) const {
    return Format("127.0.0.1:{0}", Port(kind));
}

std::vector<Session*> Sandbox::Sessions() const {
    std::vector<Session*> open;
    for (const auto& session : sessions) {
        if (session->IsOpen()) open.push_back(session.get());
    }
    return open;
}

Session* Sandbox::Latest(ServerKind kind) const {
    Session* latest = nullptr;
    for (Session* session : Sessions()) {
        if (session->kind == kind) latest = session;
    }
    return latest;
}

}  // namespace sandbox
