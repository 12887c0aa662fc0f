#pragma once

#include <memory>
#include <string>
#include <vector>

#include "gameCore/login/sdk/SDKImpl.h"
#include "sandbox/Sandbox.h"
#include "support/game/GameTest.h"

namespace support {

/// A GameTest whose game channel leads to a sandbox that only listens: the test plays the server.
///
///     Receive(NET_SIS_stack_item{.eConType = 1});
///     EXPECT_EQ(Sent<NET_SIC_item_reorder>().size(), 1u);
class RouteTest : public GameTest {
protected:
    static constexpr int32_t kPlayerId = 7;

    explicit RouteTest(std::unique_ptr<tyrsk::ISDKImpl> sdk = tyrsk::SDKImpl::CreateForPlatform());
    ~RouteTest() override;

    /// Encodes the message and hands it to the dispatcher at once. True when it is taken.
    static bool Receive(zevrin::ConstDataObjectRef message);
    /// Makes kPlayerId the player's role, with an empty bag and warehouse of `slots` slots.
    static void ReceivePlayer(int16_t slots = 8);

    /// Every request of that class so far, oldest first.
    template <class Request>
    std::vector<Request> Sent() {
        AwaitRequests();
        return server.Received<Request>();
    }
    /// Steps until the sandbox has all that the client has sent.
    void AwaitRequests();

    /// The toast on screen; empty when there is none.
    std::string Toast();

    sandbox::Sandbox server;

private:
    void AfterFrame() override;

    int32_t lastMark = 0;
};

}  // namespace support
