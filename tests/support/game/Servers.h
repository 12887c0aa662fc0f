#pragma once

#include <vector>

#include "Zevrin.CoreModule/Clock.h"
#include "sandbox/Sandbox.h"
#include "sandbox/WebServer.h"

namespace support {

class Client;

/// The sandbox of a play test. It shares one clock with all clients of the test, so each frame of a client is also a
/// frame of the sandbox and of all other clients. A frame ends only when everything that was sent has arrived. So an
/// answer always arrives in the same frame, even on a busy machine. It takes as long as from a real server, unless a
/// test changes Session::delay.
class Servers {
public:
    Servers();

    /// Advances the clocks of the sandbox and of all clients without running frames.
    void SkipTime(zevrin::TimeSpan span);
    /// Runs the rest of a frame after the client `stepped` has run its part.
    void FinishFrame(const Client& stepped);

    /// Records all requests that it receives.
    sandbox::Sandbox server;
    sandbox::WebServer web;
    /// If true, a frame ends only when all HTTP requests have ended. Set it to false to watch a download that the
    /// server stalls.
    bool waitsForHttp = true;

private:
    friend class Client;

    /// Waits until the current client is no longer connecting.
    static void AwaitConnects();
    void WaitForBytesInFlight();
    bool IsNewsUnderWay() const;

    std::vector<Client*> clients;
    int64_t frames = 0;
};

/// Sends a message of this class that is too short to decode.
template <class Message>
void SendTruncated(sandbox::Session& session) {
    zevrin::PacketPtr packet = zevrin::Packet::Creat();
    packet->msgDataTypeCode = zevrin::TypeCodeOf<Message>;
    packet->msgData.WriteByte(0);
    session.SendPacket(packet);
}

}  // namespace support
