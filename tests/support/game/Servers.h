#pragma once

#include <vector>

#include "Zevrin.CoreModule/Clock.h"
#include "sandbox/Sandbox.h"
#include "sandbox/WebServer.h"

namespace support {

class Client;

/// The sandbox of a play test, and the clock that it shares with its clients. A frame of any client is a frame of all,
/// and it ends only when no byte is in flight. So an answer arrives in the same frame however busy the machine is: as
/// late as from a real server, unless a test sets another Session::delay.
class Servers {
public:
    Servers();

    /// Moves the wall clock of the sandbox and of every client, without running frames.
    void SkipTime(zevrin::TimeSpan span);
    /// What is left of a frame after `stepped` has run its own.
    void FinishFrame(const Client& stepped);

    /// Records what it receives.
    sandbox::Sandbox server;
    sandbox::WebServer web;
    /// Clear it to watch a download while the server stalls it.
    bool waitsForHttp = true;

private:
    friend class Client;

    /// Of the current client.
    static void AwaitConnects();
    void WaitForBytesInFlight();
    bool IsNewsUnderWay() const;

    std::vector<Client*> clients;
    int64_t frames = 0;
};

/// Sends a message of that class that is too short to decode.
template <class Message>
void SendTruncated(sandbox::Session& session) {
    zevrin::PacketPtr packet = zevrin::Packet::Creat();
    packet->msgDataTypeCode = zevrin::TypeCodeOf<Message>;
    packet->msgData.WriteByte(0);
    session.SendPacket(packet);
}

}  // namespace support
