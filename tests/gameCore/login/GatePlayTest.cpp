#include <gtest/gtest.h>

#include "Zevrin.CoreModule/CRC32.h"
#include "engine/scene/Scene.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/login/LoginDataCache.h"
#include "gameCore/login/LoginScene.h"
#include "gameCore/settings/AppConsole.h"
#include "gameProtocal/tyrsk/RoleList.h"
#include "sandbox/account/Account.h"
#include "support/core/LogCapture.h"
#include "support/game/LoginSteps.h"
#include "support/game/PlayTest.h"

namespace tyrsk {
namespace {

using sandbox::Session;
using support::SendTruncated;
using Ticket = NET_C2L_proof_sdk_ticketid;

/// Nothing listens there.
constexpr char kDeadAddress[] = "127.0.0.1:1";
/// Longer than the least time between two game connections.
constexpr float kPauseSeconds = 2.1f;

struct GatePlayTest : support::PlayTest {
    GatePlayTest() { LogIn(*this); }

    /// Enters while the server meets `Request` with `misbehave`, and expects to be told so.
    template <class Request>
    void ExpectFailure(const std::string& message, void (*misbehave)(Session&), float seconds = 2) {
        server.Override<Request>([misbehave](Session& session, const Request&) { misbehave(session); });
        Click("进入游戏");
        WaitUntil(
            message, [&] { return SeesText(message); }, seconds);
        EXPECT_TRUE(Sees("MainPanel"));
        server.Restore<Request>();
        Advance(3.5f);  // The toast goes.
    }
    static std::string Text(std::string_view key) { return StringConfig::GetValue(key); }

    LogCapture log;
};

TEST_F(GatePlayTest, ProvesTheAccountAndJoinsWithWhatTheGateGave) {
    JoinGame(*this);
    const LoginDataCache& login = LoginDataCache::Instance();

    const Ticket ticket = server.Received<Ticket>().at(0);
    EXPECT_EQ(ticket.nType, 1103);
    EXPECT_EQ(ticket.szCurVersion.Text(), "1.2.1");
    EXPECT_EQ(ticket.dw_world_name_crc, CRC32::GetCRC32Unicode("青云山"));
    EXPECT_GT(std::stoll(ticket.szCode.Text()), 0);
    EXPECT_EQ(login.GetEnterServId(), ticket.dw_world_name_crc);

    const NET_SIC_join_game join = server.Received<NET_SIC_join_game>().at(0);
    EXPECT_EQ(join.appVersion.Text(), "1.2.1");
    EXPECT_EQ(join.nOSType, 2);
    EXPECT_NE(join.deviceId.Text(), "");
    EXPECT_TRUE(NetManager::IsConnected());
    EXPECT_FALSE(server.Latest(sandbox::ServerKind::Gate));
}

TEST_F(GatePlayTest, EveryRefusalIsShownAndTheNextTryGetsIn) {
    ExpectFailure<Ticket>(Text("E_Client_1"),
                          [](Session& s) { s.Send(NET_C2L_proof_sdk_ticketid_result{.dwErrorID = 1}); });
    ExpectFailure<Ticket>(Text("E_Login_1"), [](Session& s) {
        s.Send(NET_C2L_proof_sdk_ticketid_result{});
        s.Send(NET_L2C_queue{});
        s.Send(NET_L2C_proof_result{.dw_error_code = 1});
    });
    ExpectFailure<NET_SIC_join_game>(Text("E_SelectRole_100"),
                                     [](Session& s) { s.Send(NET_SIS_join_game{.dw_error_code = 100}); });
    ExpectFailure<NET_SIC_enum_role>(Text("E_SelectRole_100"),
                                     [](Session& s) { s.Send(NET_SIS_enum_role{.dw_error_code = 100}); });
    JoinGame(*this);
}

TEST_F(GatePlayTest, AReplyThatDoesNotDecodeIsAFailure) {
    log.ExpectError("");
    ExpectFailure<Ticket>(Text("Login_BadReply"), SendTruncated<NET_C2L_proof_sdk_ticketid_result>);
    ExpectFailure<Ticket>(Text("Login_BadReply"), SendTruncated<NET_L2C_proof_result>);
    ExpectFailure<NET_SIC_join_game>(Text("Login_BadReply"), SendTruncated<NET_SIS_join_game>);
    JoinGame(*this);
}

TEST_F(GatePlayTest, AServerThatIsSilentOrHangsUpIsGivenUpAfterTheWait) {
    ExpectFailure<Ticket>(
        Text("E_Client_0"), [](Session&) {}, 21);
    ExpectFailure<Ticket>(
        Text("E_Client_0"), [](Session& s) { s.Close(); }, 21);
    ExpectFailure<NET_SIC_enum_role>(
        Text("E_Client_0"), [](Session&) {}, 21);
    JoinGame(*this);
}

TEST_F(GatePlayTest, AConnectionThatFailsOrIsLostLeavesAWayOn) {
    log.AllowError("");
    const ServItemData unreachable{.name = "无人", .loginUrl = kDeadAddress};
    Scene::FindComponent<LoginScene>()->SetSelectServer(&unreachable);
    Click("进入游戏");
    WaitFor(Text("E_Client_0"), 2);
    Click("btnChangeServer");
    Click("ServerListView/青云山");

    ExpectFailure<Ticket>(Text("E_Client_2") + "failed",
                          [](Session& s) { s.Send(NET_L2C_proof_result{.szIP = kDeadAddress}); });
    ExpectFailure<NET_SIC_join_game>(StringConfig::GetFormatValue("E_Client_3", "RecivedError"),
                                     [](Session& s) { s.Cut(); });
    Click("确定");
    JoinGame(*this);
}

TEST_F(GatePlayTest, TheServerOrTheAccountMayGoWhileTheGateConnects) {
    LoginScene* scene = Get<LoginScene>("LoginScene");
    scene->RequestEnterGame();
    scene->OnSDKLogout("");
    Advance(0.5f);
    EXPECT_TRUE(server.Received<Ticket>().empty());

    scene->ShowAccountView();
    LogIn(*this, "su");
    scene->RequestEnterGame();
    scene->SetSelectServer(nullptr);
    WaitFor("RecordView");
    EXPECT_EQ(server.Received<Ticket>().at(0).szUserid.Text(), "su");
    EXPECT_EQ(LoginDataCache::Instance().GetEnterServName(), "青云山");
}

TEST_F(GatePlayTest, TheGateRefusesATokenThatALaterLoginHasReplaced) {
    {
        support::Player other(*this);
        LogIn(other);
    }
    Click("进入游戏");
    WaitFor(Text("E_Client_1"));
}

TEST_F(GatePlayTest, AReturnToTheSceneSkipsTheNoticesAndStartsWithoutAnAccount) {
    JoinGame(*this);
    AppConsole::Instance().SendCommand("/loadscene login");
    WaitFor("AccountEntry");
    EXPECT_FALSE(Sees("LoginNoticeView"));
    EXPECT_FALSE(NetManager::IsConnected());
    EXPECT_FALSE(LoginDataCache::Instance().GetProofResult());

    Advance(kPauseSeconds);
    LogIn(*this, "su");
    Click("btnChangeServer");
    WaitFor("servers/青云山");
    EXPECT_FALSE(Sees("落霞谷")) << "the window opens at the remembered servers";
    Click("servers/青云山");
    JoinGame(*this);
    EXPECT_EQ(server.Inside([&] { return sandbox::AccountOf(*server.Latest())->name; }), "su");
}

}  // namespace
}  // namespace tyrsk
