#pragma once

#include <memory>
#include <string>
#include <vector>

#include "gameCore/login/sdk/SDKImpl.h"
#include "sandbox/Sandbox.h"
#include "support/game/GameTest.h"

namespace support {

/// A GameTest that is connected to a sandbox. The sandbox only records the requests, and the test itself plays the
/// server:
///
///     Receive(NET_SIS_stack_item{.eConType = 1});
///     EXPECT_EQ(Sent<NET_SIC_item_reorder>().size(), 1u);
class RouteTest : public GameTest {
protected:
    static constexpr int32_t kPlayerId = 7;

    explicit RouteTest(std::unique_ptr<tyrsk::ISDKImpl> sdk = tyrsk::SDKImpl::CreateForPlatform());
    ~RouteTest() override;

    /// Lets the client handle a message at once, as if it came from the server. Returns whether the client has handled
    /// it.
    static bool Receive(zevrin::ConstDataObjectRef message);
    /// Makes kPlayerId the player's role, with an empty bag and warehouse of `slots` slots.
    static void ReceivePlayer(int16_t slots = 8);

    /// Returns all requests of this class that the client has sent, oldest first.
    template <class Request>
    std::vector<Request> Sent() {
        AwaitRequests();
        return server.Received<Request>();
    }
    /// Steps frames until the sandbox has received everything that the client has sent.
    void AwaitRequests();

    /// Returns the text of the toast on the screen, or an empty text.
    std::string Toast();

    sandbox::Sandbox server;

private:
    void AfterFrame() override;

    int32_t lastMark = 0;
};

}  // namespace support
