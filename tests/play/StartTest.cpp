#include "Zevrin.CoreModule/Clock.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/data/servers/CustomServerlistData.h"
#include "gameProtocal/tyrsk/Clock.h"
#include "support/game/PlayTest.h"

namespace {

using namespace support;
using namespace tyrsk;

TEST_F(PlayTest, StartsWithTheSandboxAndHasAllTexts) {
    EXPECT_EQ(CustomServerlistData::Instance()->GetDefaultSelectServer()->loginUrl,
              server.Address(sandbox::ServerKind::Gate));
    EXPECT_EQ(StringConfig::TakeMissingKeys(), std::set<std::string>());
}

TEST_F(PlayTest, TwoClientsShareTheClockAndGetRepliesInTheNextFrame) {
    server.delay = 0;
    Player other(*this);
    for (Client* player : std::initializer_list<Client*>{this, &other}) {
        player->MakeCurrent();
        NetManager::Instance()->ConnectGameChannel(server.Address(sandbox::ServerKind::Game), nullptr, [](auto...) {});
        player->WaitUntil("it has connected", NetManager::IsConnected);
        for (int request = 0; request < 50; ++request) {
            const int before = NetManager::GameChannel()->TotalRecivedBytes();
            NetManager::Send(NET_SIC_heartbeat{});
            player->Step();
            ASSERT_GT(NetManager::GameChannel()->TotalRecivedBytes(), before);
        }
    }
    EXPECT_EQ(server.Sessions().size(), 2u);
    EXPECT_EQ(Inside(Clock::UtcNow), server.Inside(Clock::UtcNow));
    EXPECT_EQ(other.Inside(Clock::UtcNow), server.Inside(Clock::UtcNow));
}

}  // namespace
