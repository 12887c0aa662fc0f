#pragma once

#include <array>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "Zevrin.CoreModule/Runtime.h"
#include "sandbox/Rules.h"

namespace sandbox {

class Listener;

/// The gate, game and cross servers, on free loopback ports. They have their own runtime, but no thread: they work only
/// during Update and Exchange, so a test can run them on its stepped clock.
class Sandbox {
public:
    /// Returns the sandbox that runs the calling code, such as a rule (see Rules.h).
    static Sandbox& Current();

    Sandbox();
    ~Sandbox();

    /// Loads the rules' tables, settings and texts from the packer's output folder.
    void LoadContent(const std::string& folder);

    /// Accepts connections, answers the requests that have arrived, raises Tick and sends the messages that are due.
    void Update(float seconds);
    /// Like Update, but no time passes and no Tick is raised.
    void Exchange();

    /// "127.0.0.1:PORT"
    std::string Address(ServerKind kind) const;
    int Port(ServerKind kind) const;

    /// The open connections, oldest first.
    std::vector<Session*> Sessions() const;
    /// Returns the newest open connection to this kind of server, or null.
    Session* Latest(ServerKind kind = ServerKind::Game) const;
    /// Returns whether the connection from this client port has ended. Connections that Session::Cut ended do not
    /// count. The client may notice the end later.
    bool HasClosed(int peerPort) const { return closedPorts.contains(peerPort); }

    /// Runs `action` in the sandbox's runtime, which contains the world's Singletons.
    template <class Action>
    auto Inside(Action action) {
        const Runtime::Scope scope(*runtime);
        return action();
    }

    // For tests

    /// Lets `handler(session, request)` answer this class of requests in place of the rule, until Restore is called.
    template <DataObject Request, class Handler>
    void Override(Handler handler) {
        overrides[TypeCodeOf<Request>] = Decoding<Request>(std::move(handler));
    }
    template <DataObject Request>
    void Restore() {
        overrides.erase(TypeCodeOf<Request>);
    }

    /// Returns the requests of this class that arrived while `recording` was true, oldest first.
    template <DataObject Request>
    std::vector<Request> Received() const {
        std::vector<Request> requests;
        for (const PacketPtr& packet : received) {
            if (packet->Is<Request>()) packet->TryGet(requests.emplace_back());
        }
        return requests;
    }

    /// If false, the ANSWER rules do not run. Overrides still do.
    bool obeysRules = true;
    bool recording = false;
    std::vector<PacketPtr> received;
    /// The initial values of Session::delay and Session::late for new connections.
    float delay = 0;
    std::map<int32_t, float> late;

private:
    void AcceptAndServe();
    void Serve(Session& session);
    void DropClosedSessions();

    std::array<std::unique_ptr<Listener>, 3> listeners;  // by ServerKind
    std::vector<std::unique_ptr<Session>> sessions;
    std::set<int> closedPorts;
    std::map<int32_t, Answer> overrides;
    std::unique_ptr<Runtime> runtime;
};

}  // namespace sandbox
