#pragma once

#include <gtest/gtest.h>

#include "support/core/TestPaths.h"
#include "support/game/Client.h"
#include "support/game/Servers.h"

namespace support {

/// A separate base class for the classes below, so that the folder exists longer than the client.
struct OwnFolder {
    TempFolder userFolder;
};

/// A newly installed client that has finished its start-up and shows the login scene.
class Player : public OwnFolder, public Client {
public:
    explicit Player(Servers& servers) : Client(servers, userFolder.Path()) { StartToLogin(); }
};

/// The whole game: a real client that is connected to the sandbox through real sockets. Time passes only in frames.
///
///     TEST_F(PlayTest, GreetsAFriend) {
///         Player other(*this);  // a second client, if the test needs one
///         Click("好友");        // the fixture is the first
///         server.Latest()->Send(NET_SIS_…{});
///         other.WaitFor("…");
///         EXPECT_EQ(server.Received<NET_SIC_…>().size(), 1u);
///     }
///
/// Instance() returns the objects of the client that acted last. MakeCurrent selects another client.
class PlayTest : public testing::Test, public Servers, public OwnFolder, public Client {
protected:
    PlayTest() : Client(*this, userFolder.Path()) { StartToLogin(); }
};

}  // namespace support
