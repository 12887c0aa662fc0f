#pragma once

#include <cstdint>
#include <memory>

namespace engine {

class Interpreter;

/// Lets a developer look into a running script, over TCP on loopback: each line sent is a dotted path, and the answer
/// is its value or a table's entries, and then an empty line. It takes no code, since anything on the machine (a web
/// page, too) can connect. A new connection replaces the last.
class DebugService {
public:
    /// Throws when the port is taken; 0 picks a free one.
    DebugService(const Interpreter& interpreter, uint16_t port);
    ~DebugService();

    uint16_t Port() const;
    /// Answers what has arrived; never waits.
    void Poll();

private:
    struct Sockets;

    const Interpreter& interpreter_;
    std::unique_ptr<Sockets> sockets_;
};

}  // namespace engine
