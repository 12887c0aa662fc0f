#pragma once

#include <gtest/gtest.h>

#include "support/core/TestPaths.h"
#include "support/game/Client.h"
#include "support/game/Servers.h"

namespace support {

/// A base of the classes below only so that the folder outlives the client.
struct OwnFolder {
    TempFolder userFolder;
};

/// A newly installed client that has gone through its start-up and shows the login scene.
class Player : public OwnFolder, public Client {
public:
    explicit Player(Servers& servers) : Client(servers, userFolder.Path()) { StartToLogin(); }
};

/// The whole game: a real client against the sandbox, over real sockets, on the stepped clock.
///
///     TEST_F(PlayTest, GreetsAFriend) {
///         Player other(*this);  // a second client, if the test needs one
///         Click("好友");        // the fixture is the first
///         server.Latest()->Send(NET_SIS_…{});
///         other.WaitFor("…");
///         EXPECT_EQ(server.Received<NET_SIC_…>().size(), 1u);
///     }
///
/// Instance() finds the services of the client that acted last; MakeCurrent chooses another.
class PlayTest : public testing::Test, public Servers, public OwnFolder, public Client {
protected:
    PlayTest() : Client(*this, userFolder.Path()) { StartToLogin(); }
};

}  // namespace support
