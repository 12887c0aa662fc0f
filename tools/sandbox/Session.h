#pragma once

#include <deque>
#include <map>
#include <memory>
#include <vector>

#include "Zevrin.CoreModule/Lifetime.h"
#include "Zevrin.CoreModule/Network/Packet.h"
#include "sandbox/States.h"

namespace tyrsk {}

namespace sandbox {

using namespace zevrin;
using namespace tyrsk;

class Socket;

enum class ServerKind { Gate, Game, Cross };

/// One client's connection to one of the servers. Keep it by Ref: it ends when the connection does.
class Session : public Tracked, public States {
public:
    Session(ServerKind kind, std::unique_ptr<Socket> socket);
    ~Session() override;

    void Send(ConstDataObjectRef message);
    void SendPacket(PacketPtr packet);
    /// Puts any bytes into the stream.
    void SendRaw(ConstSegment bytes);
    /// In good order, after what has been sent. The client notices only by its heartbeat.
    void Close() { closing = true; }
    /// As the frame ends, so that the client gets a receive error.
    void Cut() { cut = true; }

    bool IsOpen() const;
    int64_t BytesWritten() const { return bytesWritten; }
    int64_t BytesRead() const { return bytesRead; }
    bool IsHoldingBack() const { return !outgoing.empty() || !latecomers.empty(); }

    const ServerKind kind;
    /// The client's own port, which tells whose connection this is.
    const int peerPort;
    /// Holds back what is sent from now on, in seconds; the order stays.
    float delay = 0;
    /// The same for messages of one type code, which all others overtake.
    std::map<int32_t, float> late;
    /// Drops what is sent from now on.
    bool silent = false;

private:
    friend class Sandbox;
    struct Outgoing {
        double due;
        std::vector<uint8_t> bytes;
    };

    /// The next packet that has arrived whole. A broken stream cuts the connection.
    PacketPtr Receive();
    void Enqueue(const PacketPtr& packet);
    void Flush(float seconds);

    std::unique_ptr<Socket> socket;
    ByteBuffer incoming;
    std::deque<Outgoing> outgoing;
    std::multimap<double, PacketPtr> latecomers;  // by when they are due
    double clock = 0;
    int64_t bytesWritten = 0;
    int64_t bytesRead = 0;
    bool closing = false, cut = false;
};

}  // namespace sandbox
