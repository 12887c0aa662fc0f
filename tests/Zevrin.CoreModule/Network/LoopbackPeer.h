#pragma once

#include <memory>
#include <string>

#include "Zevrin.CoreModule/ByteBuffer.h"
#include "Zevrin.CoreModule/Network/Packet.h"

namespace zevrin::nettest {

/// The server's end of a connection on this machine. Tests control it with blocking calls, which throw after half a
/// minute.
class LoopbackPeer {
public:
    /// Reserves a port. Connections are refused until `Listen` is called.
    LoopbackPeer();
    ~LoopbackPeer();

    std::string Address() const;

    /// Accepts connections with a small receive buffer, so that the client's socket fills up soon.
    void Listen();
    /// Fills the queue of waiting connections, so that further ones get no answer.
    void Stall();
    void Accept();

    void Send(ConstSegment bytes);
    /// Returns the next message, or null when the client has closed the connection.
    PacketPtr Receive();

    void Close();
    /// Closes the connection with a TCP reset.
    void Abort();

private:
    struct Sockets;
    std::unique_ptr<Sockets> mSockets;
    ByteBuffer mReceived;
};

}  // namespace zevrin::nettest
