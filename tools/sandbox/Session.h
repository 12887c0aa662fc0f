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

/// The connection of one client to one of the servers. Store a Ref to it, not a pointer, because it is destroyed when
/// the connection ends.
class Session : public Tracked, public States {
public:
    Session(ServerKind kind, std::unique_ptr<Socket> socket);
    ~Session() override;

    void Send(ConstDataObjectRef message);
    void SendPacket(PacketPtr packet);
    /// Sends any bytes, which need not be a valid message.
    void SendRaw(ConstSegment bytes);
    /// Closes the connection as soon as `outgoing` is empty. Messages that `late` still delays are lost. The client
    /// ignores the end of the stream, so it does not notice the end at once.
    void Close() { closing = true; }
    /// Resets the connection, so that the client gets a receive error.
    void Cut() { cut = true; }

    bool IsOpen() const;
    int64_t BytesWritten() const { return bytesWritten; }
    int64_t BytesRead() const { return bytesRead; }
    bool IsHoldingBack() const { return !outgoing.empty() || !latecomers.empty(); }

    const ServerKind kind;
    /// The client's own port, which identifies the connection.
    const int peerPort;
    /// Delays everything that is sent from now on by this number of seconds. The order of the messages does not change.
    float delay = 0;
    /// Additional delays in seconds, by type code of the message. Messages of other types overtake the delayed ones.
    std::map<int32_t, float> late;
    /// While true, no message is added to `outgoing`: it is lost instead. Messages that are already there are still
    /// sent.
    bool silent = false;

private:
    friend class Sandbox;
    struct Outgoing {
        double due;
        std::vector<uint8_t> bytes;
    };

    /// Returns the next packet that has arrived completely, or null. Cuts the connection if the stream is corrupted.
    PacketPtr Receive();
    void Enqueue(const PacketPtr& packet);
    void Flush(float seconds);

    std::unique_ptr<Socket> socket;
    ByteBuffer incoming;
    std::deque<Outgoing> outgoing;
    std::multimap<double, PacketPtr> latecomers;  // the messages delayed by `late`, by due time
    double clock = 0;
    int64_t bytesWritten = 0;
    int64_t bytesRead = 0;
    bool closing = false, cut = false;
};

}  // namespace sandbox
