#include "support/game/RouteTest.h"

#include <algorithm>

#include "gameBase/net/NetManager.h"
#include "gameConfigs/GAMECFG.h"
#include "gameCore/shell/GameSceneManager.h"
#include "gameCore/ui/Redrawable.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameProtocal/__ClassList.h"
#include "gameProtocal/tyrsk/Clock.h"
#include "gameProtocal/tyrsk/ItemContainers.h"
#include "gameProtocal/tyrsk/OwnRole.h"
#include "sandbox/Wiretap.h"

namespace support {

using namespace tyrsk;

RouteTest::RouteTest(std::unique_ptr<ISDKImpl> sdk) {
    SDKImpl::InitInstance(std::move(sdk));
    __ClassList::EnsureInitialized();
    server.recording = true;
    server.obeysRules = false;
    GAMECFG::Instance().heartbeatTimeout = GAMECFG::Instance().pingTimeGap = INT32_MAX;  // nobody answers pings
    NetManager::InitInstance();
    GameSceneManager::Instance();
    NetManager::Instance()->ConnectGameChannel(server.Address(sandbox::ServerKind::Game), nullptr, {});
    WaitUntil("the game channel is connected", [this] { return NetManager::IsConnected() && server.Latest(); });
    Step();
}

RouteTest::~RouteTest() {
    // Disconnects before the sandbox is destroyed. Otherwise the client would notice a lost connection.
    NetManager::Instance()->ClearGameChannel();
}

void RouteTest::AfterFrame() {
    server.Update(kFrame);
}

bool RouteTest::Receive(ConstDataObjectRef message) {
    const PacketPtr packet = Packet::Creat(message);
    if (sandbox::wiretap) sandbox::wiretap(*packet);
    const bool taken = GameSceneManager::Instance().OnNetRecived(*packet);
    Redrawable::RedrawAll();
    return taken;
}

void RouteTest::ReceivePlayer(int16_t slots) {
    NET_SIS_get_role_init_state_att att;
    att.baseRole.dwId = kPlayerId;
    att.baseRole.szName = "青玄";
    att.baseRole.nLevel = 1;
    att.baseRole.nAtt.resize(128);
    Receive(att);
    Receive(NET_SIS_get_role_init_state_item{.n16SzBag = slots, .n16SzRoleWare = slots});
}

void RouteTest::AwaitRequests() {
    // Messages arrive in the order in which they were sent. So when this heartbeat has arrived, all earlier requests
    // have arrived, too. The time in a real heartbeat is never negative.
    const int32_t mark = --lastMark;
    NetManager::Send(NET_SIC_heartbeat{mark});
    WaitUntil("the requests have arrived", [this, mark] {
        return std::ranges::any_of(server.Received<NET_SIC_heartbeat>(),
                                   [mark](const auto& beat) { return beat.sendTime == mark; });
    });
}

std::string RouteTest::Toast() {
    TippingView* const view = App().TippingView();
    return Sees(view) ? TextOf(view) : "";
}

}  // namespace support
