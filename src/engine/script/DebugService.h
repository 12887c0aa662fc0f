#pragma once

#include <cstdint>
#include <memory>

namespace engine {

class Interpreter;

/// Lets a developer inspect a running script over TCP on the loopback interface. Each line sent to it is a dotted path.
/// The answer is the value there, or a table's entries, and then an empty line. The service never runs code that it
/// receives, because everything on the machine, even a web page, can connect to it. A new connection replaces the
/// previous one.
class DebugService {
public:
    /// Throws when the port is in use. Port 0 selects a free one.
    DebugService(const Interpreter& interpreter, uint16_t port);
    ~DebugService();

    uint16_t Port() const;
    /// Answers the lines that have arrived. Never waits.
    void Poll();

private:
    struct Sockets;

    const Interpreter& interpreter;
    std::unique_ptr<Sockets> sockets;
};

}  // namespace engine
