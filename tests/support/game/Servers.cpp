#include "support/game/Servers.h"

#include <chrono>
#include <thread>

#include "Zevrin.CoreModule/Network/NetClientIOCP.h"
#include "Zevrin.CoreModule/Random.h"
#include "engine/scene/Engine.h"
#include "engine/system/Http.h"
#include "gameBase/downloaders/ArchiveDownload.h"
#include "support/core/TestPaths.h"
#include "support/game/Client.h"

namespace support {

using namespace engine;
using namespace std::chrono_literals;

namespace {

const DateTime kStartTime(2025, 6, 2, 4, 0, 0);
constexpr int64_t kFramesInSecond = 60;
constexpr auto kPatience = 120s;
/// The seconds from a request to its answer. The sandbox delays only its answers, because a client cannot notice in
/// which direction the time was lost.
constexpr float kDistance = 0.3f;

/// Returns whole milliseconds, so that rounding errors do not add up.
TimeSpan TimeOfFrames(int64_t frames) {
    return TimeSpan::FromMilliseconds(frames * TimeSpan::kSecond / kFramesInSecond);
}

}  // namespace

Servers::Servers() : web(server, BuildPath("content")) {
    server.recording = true;
    server.delay = kDistance;
    server.LoadContent(BuildPath("content"));
    server.Inside([] {
        Clock::Set(kStartTime);
        Random::InitState(1);
    });
}

void Servers::SkipTime(TimeSpan span) {
    server.Inside([&] { Clock::Advance(span); });
    for (Client* client : clients) client->Inside([&] { Clock::Advance(span); });
}

void Servers::FinishFrame(const Client& stepped) {
    for (Client* client : clients) {
        if (client != &stepped) client->Inside([] { Engine::Instance().Step(Driver::kFrame); });
    }
    ++frames;
    SkipTime(TimeOfFrames(frames) - TimeOfFrames(frames - 1));
    web.Update();
    WaitForBytesInFlight();
    server.Update(Driver::kFrame);
    WaitForBytesInFlight();
}

void Servers::WaitForBytesInFlight() {
    const auto deadline = std::chrono::steady_clock::now() + kPatience;
    const auto serve = [&] {
        if (std::chrono::steady_clock::now() > deadline) throw DriverError("bytes in flight never arrived");
        web.Update();
        server.Exchange();
    };
    for (Client* client : clients) {
        client->Inside([&] {
            for (HttpClient& http = HttpClient::Instance(); waitsForHttp && http.PendingCount() > 0; serve()) {
                http.WaitForActivity(1);
            }
            for (; IsNewsUnderWay(); serve()) std::this_thread::sleep_for(50us);
            tyrsk::ArchiveDownload::AwaitVerifications();
        });
    }
}

void Servers::AwaitConnects() {
    const auto isUnderWay = [](const auto& channel) {
        return channel->GetStatus() == NetClient::Status::Connecting || channel->IsReporting();
    };
    while (std::ranges::any_of(NetClientIOCP::ChannelsOfCurrentRuntime(), isUnderWay))
        std::this_thread::sleep_for(50us);
}

/// Returns whether packets, a new connection or the end of a connection are still on their way between the sandbox and
/// the current client. On a busy machine, this takes time even on loopback.
bool Servers::IsNewsUnderWay() const {
    const std::vector<sandbox::Session*> sessions = server.Sessions();
    return std::ranges::any_of(NetClientIOCP::ChannelsOfCurrentRuntime(), [&](const auto& channel) {
        const NetClient::Status status = channel->GetStatus();
        if (status == NetClient::Status::Connecting || channel->IsReporting()) return true;
        if (status != NetClient::Status::Connected) return false;
        const int port = channel->LocalPort();
        const auto session = std::ranges::find(sessions, port, &sandbox::Session::peerPort);
        // If there is no session, the sandbox has not yet accepted the connection, or it has cut it.
        if (session == sessions.end()) return !server.HasClosed(port);
        return channel->TotalRecivedBytes() < (*session)->BytesWritten() ||
               (*session)->BytesRead() < channel->TotalSentBytes();
    });
}

}  // namespace support
