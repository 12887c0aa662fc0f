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

/// The gate and game servers, on free loopback ports. They have a runtime of their own and no thread: whoever owns the
/// sandbox updates it, so in a test it lives on the stepped clock.
class Sandbox {
public:
    /// For the rules: the sandbox whose runtime is current.
    static Sandbox& Current();

    Sandbox();
    ~Sandbox();

    /// Gives the rules the tables, tunables and texts of the packer's output folder.
    void LoadContent(const std::string& folder);

    /// Accepts, answers what has arrived, raises Tick and sends what is due.
    void Update(float seconds);
    /// The same without a Tick: no time passes.
    void Exchange();

    /// "127.0.0.1:PORT"
    std::string Address(ServerKind kind) const;
    int Port(ServerKind kind) const;

    /// The open connections, oldest first.
    std::vector<Session*> Sessions() const;
    /// The newest open connection to that server, or null.
    Session* Latest(ServerKind kind = ServerKind::Game) const;
    /// Whether the connection of that client's port was closed in good order, of which the client does not hear.
    bool HasClosed(int peerPort) const { return closedPorts.contains(peerPort); }

    /// Runs `action` in the sandbox's runtime, where the world's Singletons are.
    template <class Action>
    auto Inside(Action action) {
        const Runtime::Scope scope(*runtime);
        return action();
    }

    // For tests

    /// Answers `Request` with `handler(session, request)` in place of the rule, until Restore.
    template <DataObject Request, class Handler>
    void Override(Handler handler) {
        overrides[TypeCodeOf<Request>] = Decoding<Request>(std::move(handler));
    }
    template <DataObject Request>
    void Restore() {
        overrides.erase(TypeCodeOf<Request>);
    }

    /// The requests of that class that have arrived while `recording` was set, oldest first.
    template <DataObject Request>
    std::vector<Request> Received() const {
        std::vector<Request> requests;
        for (const PacketPtr& packet : received) {
            if (packet->Is<Request>()) packet->TryGet(requests.emplace_back());
        }
        return requests;
    }

    /// Without it no rule answers a request; overrides still do.
    bool obeysRules = true;
    bool recording = false;
    std::vector<PacketPtr> received;
    /// The Session::delay and Session::late of new connections.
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
