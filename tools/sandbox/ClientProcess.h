#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace sandbox {

/// A running client of one player.
class ClientProcess {
public:
    /// Starts `program`, with the player's folder as its working folder. Throws IOError when this fails.
    ClientProcess(const std::string& program, const std::string& folder);
    /// Ends the client if it still runs.
    ~ClientProcess();
    ClientProcess(const ClientProcess&) = delete;
    ClientProcess& operator=(const ClientProcess&) = delete;

    /// Returns nothing while the client runs.
    std::optional<int> ExitCode();

private:
    /// The system's number or handle of the process.
    intptr_t process = 0;
    std::optional<int> exitCode;
};

}  // namespace sandbox
