#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <string>

#include "gameBase/net/NetEventListener.h"
#include "gameCore/data/servers/CustomServerlistData.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace tyrsk {

class AccountView;
class LoginNoticeView;
class PrivacyView;
class ServerListView;
class StateImage;
struct NET_C2L_proof_sdk_ticketid;

/// Carries the player from the start of the login scene to the record view: the account step, the choice of a server,
/// the proof at that server's gate, and the join on the game server that the gate names.
class LoginScene : public NetEventListener, private INetEventHandler {
public:
    static constexpr char kWaitLogout[] = "#waitLogou";

    /// How often the login scene has started in this client.
    static int EnterLoginSceneTimes();

    void ShowAccountView();
    void ShowCustomAccountView();
    void HideCustomAccountView();
    void ShowServerListView();
    void ShowLogoutButton(bool show);
    /// The wizard takes the place of the main panel, and the role screen that of the wizard.
    void ShowRecordView();
    void ShowRoleView();
    void ShowMainView();
    void TryShowNoticeView();
    void TryShowPrivacyView(bool forceOpen);

    /// Copies the server; null for none.
    void SetSelectServer(const ServItemData* server);

    void OnChangeServClicked() { ShowServerListView(); }
    void OnSwitchAccountClicked() { ReloginShowAccountView(true); }
    void OnLogoutClicked();
    /// Asks for the account or the server when one is missing, and otherwise enters.
    void OnEnterGameClicked();

    /// Starts from the gate, unless the player is on the way already, or there is no account or no server.
    void RequestEnterGame();
    void ConnectGameChannel(const std::string& address);
    void ConnectGameChannel(int32_t ip, int32_t port);
    /// Back to the main panel, with the reason as a toast.
    void FailRoad(const std::string& message);

    void OnSDKLoginSuccess(const std::string& loginInfo);
    void OnSDKLoginFailed(const std::string& code);
    void OnSDKLogout(const std::string& message);
    void OnAntiAddictionCallBack(int32_t code, const std::string& message);

private:
    DECLARED(LoginScene);

    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override;

    void ReloginShowAccountView(bool bSwitch);
    void ForgetAccount();
    void StartLogout(const std::string& username, const std::string& password);
    void OnLogoutSuccessed();
    void OnLogoutSFailed(const std::string& info);

    // LoginSceneGate.cpp
    void OnUpdate() override;
    bool Dispatch(Packet& p) override;
    bool OnNetDisconnect(NetClient::ErrorCode) override;
    bool OnNetDisconnected(NetClient::ErrorCode ec) override;
    bool OnNetRecived(Packet&) override { return false; }
    void QueueAction(std::function<void()> action);
    void RunQueuedAction();
    void OnGateChannelConnectCallback(ConnectResult result, const ServItemData& server,
                                      const NET_C2L_proof_sdk_ticketid& ticket);
    void OnQueue(const Packet& p);
    void OnTicketResult(const Packet& p);
    void OnProofResult(const Packet& p);
    void OnGameChannelConnectCallback(ConnectResult result);
    void RequestJoinGameGameChannel();
    void ReleaseGate();
    /// Drops both connections, wherever the road has got to.
    void AbandonRoad();

    Ref<Node> mMainPanel;
    Ref<AccountView> mAccountView;
    Ref<ServerListView> mServerListView;
    Ref<Node> mSelectInfo;
    Ref<Label> mSelectAreaName;
    Ref<Label> mSelectServName;
    Ref<StateImage> mSelectServState;
    Ref<Node> mRecordView;
    Ref<Node> mRoleView;
    Ref<LoginNoticeView> mNoticeView;
    Ref<PrivacyView> mPrivacyView;
    Ref<Button> btn_logout;

    std::optional<ServItemData> currentSelectServ;
    std::shared_ptr<NetClient> gateChannel;

    std::mutex callLock;
    /// The gate's news from the socket thread.
    std::deque<std::function<void()>> callInMainThread;
};

}  // namespace tyrsk
