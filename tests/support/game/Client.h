#pragma once

#include <string>

#include "Zevrin.CoreModule/Runtime.h"
#include "support/engine/Driver.h"

namespace support {

class Servers;

/// A base of Client only so that the runtime is made before the Driver that drives it.
struct OwnRuntime {
    zevrin::Runtime ownRuntime;
};

/// A whole client in a runtime of its own, installed so that it finds the test's servers. Making it, and every action
/// of its Driver, makes its runtime the current one; end clients in the reverse order of their making.
class Client : private OwnRuntime, public Driver {
public:
    /// Its files and preferences lie in `folder`. Until Launch a test may change its Platform.
    Client(Servers& servers, const std::string& folder);
    ~Client() override;

    /// What the program does before its first frame.
    void Launch();
    /// Steps until the login scene is up (true) or the updater waits for the player to answer a prompt (false).
    bool RunUpdater(Target::Where where = Target::Where::current());
    /// Both of these; fails at a prompt.
    void StartToLogin(Target::Where where = Target::Where::current());
    /// Of the current client: the login scene is up, with no loading screen over it.
    static bool IsAtLogin();

    Servers& GetServers() const { return servers; }
    void MakeCurrent() { ownRuntime.MakeCurrent(); }
    /// Runs `action` in this client's runtime, whichever is current.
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
