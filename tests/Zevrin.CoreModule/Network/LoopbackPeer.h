#pragma once

#include <string>

#include "Zevrin.CoreModule/ByteBuffer.h"
#include "Zevrin.CoreModule/Network/Packet.h"

namespace zevrin::nettest {

/// The server's end of one loopback connection, driven by hand with blocking calls. A call that would block for
/// long throws.
class LoopbackPeer {
public:
    /// The port is reserved at once, and refuses connections until `Listen`.
    LoopbackPeer();
    ~LoopbackPeer();

    std::string Address() const;

    /// With a small window, so that a client soon meets a full socket.
    void Listen();
    /// Fills the backlog: further connects get no answer.
    void Stall();
    void Accept();

    void Send(ConstSegment bytes);
    /// The next frame; nothing once the client has closed.
    PacketPtr Receive();

    void Close();
    /// Closes with a reset.
    void Abort();

private:
    int mListener;
    int mPeer = -1;
    int mBacklogFiller = -1;
    ByteBuffer mReceived;
};

}  // namespace zevrin::nettest
