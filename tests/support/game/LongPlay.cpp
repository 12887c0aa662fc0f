#include "support/game/LongPlay.h"

#include <algorithm>

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/ListenerCensus.h"
#include "Zevrin.CoreModule/Logger.h"
#include "engine/render/Display.h"
#include "engine/scene/Scene.h"
#include "gameCore/settings/AppConsole.h"
#include "sandbox/world/World.h"
#include "support/core/HeapBytes.h"
#include "support/game/KillsOf.h"
#include "support/game/RoleSteps.h"
#include "support/game/WorldTest.h"

namespace support {

using namespace tyrsk;

namespace {

/// At this level, the player survives every fight.
constexpr int kLevel = 30;
constexpr float kSecondsBetweenLines = 10;
/// In this time, tips and effects disappear.
constexpr float kRestSeconds = 5;

/// A client that also builds a draw list, once a second.
class DrawingClient : public Client {
public:
    using Client::Client;

private:
    static constexpr int kFramesInSecond = 60;

    void AfterFrame() override {
        if (++frames % kFramesInSecond == 0) Display::Instance().BuildFrame();
        GetServers().FinishFrame(*this);
    }

    int frames = 0;
};

double Mean(std::span<const Footprint> laps, double Footprint::*measure) {
    double sum = 0;
    for (const Footprint& lap : laps) sum += lap.*measure;
    return sum / static_cast<double>(laps.size());
}

}  // namespace

LongPlay::LongPlay(float fightSeconds, std::span<const Way> ways)
    : fightSeconds(fightSeconds), ways(ways), role(LeaderOf(servers)) {
    // The client's heap is also that of the sandbox. So the sandbox must not record requests, and it must load
    // everything before the client starts.
    servers.server.recording = false;
    servers.server.Inside([&] {
        role.SetLevel(kLevel);
        sandbox::World::Instance().FindMap(WorldTest::kWilds);
    });
    heapWithoutClient = HeapBytes();

    player = std::make_unique<DrawingClient>(servers, userFolder.Path());
    ListenerCensus::Instance();
    player->StartToLogin();
    Logger::SetDebugHandler({});  // otherwise it writes a line for each attack
}

void LongPlay::LogIn() {
    if (!Client::IsAtLogin()) {
        OpenSettings(*player, "系统");
        LogOut(*player);
    }
    EnterGame(*player);
}

Footprint LongPlay::PlayLap() {
    Travel(WorldTest::kWilds);
    Fight();
    Travel(WorldTest::kVillage);
    Tour(*player, ways);
    player->Advance(kRestSeconds);
    servers.web.TakeRequests();
    return {.heapBytes = HeapBytes() - heapWithoutClient,
            .nodes = static_cast<double>(Scene::LiveNodeCount()),
            .listeners = static_cast<double>(ListenerCensus::Instance().entries)};
}

void LongPlay::Travel(int32_t mapId) {
    AppConsole::Instance().SendCommand(Format("/gm goto {0}", mapId));
    WaitForMap(*player, mapId);
}

void LongPlay::Fight() {
    if (!WorldTest::Me().IsInAutoFight()) player->Click("btnAutoFight");
    for (float fought = 0; fought < fightSeconds; fought += kSecondsBetweenLines) {
        Chat();
        player->Advance(kSecondsBetweenLines);
    }
    player->Click("btnAutoFight");
}

void LongPlay::Chat() {
    player->Click("chatStrip");
    FinishLoading(*player);
    player->Fill("ChatView/input", Format("第{0}句", ++lines));
    player->Key(KeyCode::Return);
    player->Click("ChatView/btnClose");
}

int LongPlay::Kills() const {
    return KillsOf(role);
}

double GrowthPercent(std::span<const Footprint> earlier, std::span<const Footprint> later) {
    const auto ratio = [&](double Footprint::*measure) { return Mean(later, measure) / Mean(earlier, measure); };
    return (std::max({ratio(&Footprint::heapBytes), ratio(&Footprint::nodes), ratio(&Footprint::listeners)}) - 1) * 100;
}

}  // namespace support
