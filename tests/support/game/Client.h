#pragma once

#include <string>

#include "Zevrin.CoreModule/Runtime.h"
#include "support/engine/Driver.h"

namespace support {

class Servers;

/// A separate base class of Client, so that the runtime is created before the Driver that uses it.
struct OwnRuntime {
    zevrin::Runtime ownRuntime;
};

/// A complete client in its own runtime, which connects to the test's servers. Its constructor and each action of its
/// Driver make its runtime the current one. Destroy clients in the reverse order of their creation.
class Client : private OwnRuntime, public Driver {
public:
    /// The client stores its files and settings in `folder`. Until Launch, a test may change the client's Platform.
    Client(Servers& servers, const std::string& folder);
    ~Client() override;

    /// Does what the program does before its first frame.
    void Launch();
    /// Steps frames until the login scene is shown or the updater shows a prompt to the player. Returns true for the
    /// login scene.
    bool RunUpdater(Target::Where where = Target::Where::current());
    /// Calls Launch and RunUpdater. Fails if there is a prompt.
    void StartToLogin(Target::Where where = Target::Where::current());
    /// Returns whether the current client shows the login scene, without a loading screen above it.
    static bool IsAtLogin();

    Servers& GetServers() const { return servers; }
    void MakeCurrent() { ownRuntime.MakeCurrent(); }
    /// Runs `action` in this client's runtime, even if another one is current.
    template <class Action>
    auto Inside(Action action) {
        const zevrin::Runtime::Scope scope(ownRuntime);
        return action();
    }

private:
    void AfterFrame() override;

    Servers& servers;
};

}  // namespace support
