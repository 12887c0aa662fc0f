// The road from the enter button to the record view: gate, proof, game connection, join.

#include "Zevrin.CoreModule/Network/NetClientIOCP.h"
#include "Zevrin.CoreModule/Utils.h"
#include "engine/scene/Time.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/AppConfig.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/data/GameEvents.h"
#include "gameCore/login/LoginDataCache.h"
#include "gameCore/login/LoginScene.h"
#include "gameCore/login/roles/RoleRequests.h"
#include "gameCore/login/sdk/SDKImpl.h"
#include "gameCore/ui/dialogs/MessageBox.h"
#include "gameCore/ui/dialogs/Waitting.h"
#include "gameCore/ui/tips/Tip.h"

namespace tyrsk {

namespace {

constexpr float kRoadSeconds = 20;
constexpr int kGateHeartbeatMs = 100'000;
constexpr int kGatePingMs = 5'000;
constexpr int kGateBufferBytes = 512;
/// The gate's clock counts frames, however long they take.
constexpr int kGateFrameMs = 20;

NET_C2L_proof_sdk_ticketid MakeTicket(const LoginResponse& account, const ServItemData& server) {
    return {.szTicketid = account.token,
            .nType = SDKImpl::Instance().GetChannelId(),
            .szCurVersion = GameVersion::engineVersion,
            .dw_world_name_crc = server.id,
            .szCode = account.verificationCode,
            .szUserid = account.userId};
}

std::string UnreadableReply() {
    return StringConfig::GetValue("Login_BadReply");
}

}  // namespace

void LoginScene::RequestEnterGame() {
    const LoginResponse* account = LoginDataCache::Instance().GetLoginedData();
    if (!account || !currentSelectServ) return;
    if (gateChannel && (gateChannel->GetStatus() == NetClient::Status::Connecting || gateChannel->Connected())) return;

    AbandonRoad();
    Raise(NewEntry{});
    StartWaiting();

    // The ticket is made now: the account and the chosen server may have changed by the time the gate answers.
    const auto onConnect = [this, server = *currentSelectServ, ticket = MakeTicket(*account, *currentSelectServ)](
                               ConnectResult result, std::shared_ptr<NetClient>) {
        const std::lock_guard lock(callLock);
        callInMainThread.push_back([=, this] { OnGateChannelConnectCallback(result, server, ticket); });
    };
    gateChannel =
        std::make_shared<NetClientIOCP>(kGateHeartbeatMs, kGatePingMs, kGateBufferBytes, kGateBufferBytes, true);
    gateChannel->SetNetEventHandler(this);
    gateChannel->Connect(currentSelectServ->loginUrl, onConnect);

    if (const auto* servers = CustomServerlistData::Instance()) servers->AddLoginedServer(currentSelectServ->name);
}

void LoginScene::OnUpdate() {
    RunQueuedAction();
    // Dispatch may release the gate while it is being driven.
    if (const auto gate = gateChannel; gate && gate->Connected()) gate->Update(kGateFrameMs);
    if (roadDeadline && Time::RealPrecise() >= *roadDeadline) FailRoad(StringConfig::GetValue("E_Client_0"));
}

void LoginScene::RunQueuedAction() {
    std::unique_lock lock(callLock);
    if (callInMainThread.empty()) return;
    const std::function<void()> action = std::move(callInMainThread.front());
    callInMainThread.pop_front();
    lock.unlock();
    action();
}

void LoginScene::OnGateChannelConnectCallback(ConnectResult result, const ServItemData& server,
                                              const NET_C2L_proof_sdk_ticketid& ticket) {
    if (result != ConnectResult::success) return FailRoad(StringConfig::GetValue("E_Client_0"));
    LoginDataCache::Instance().SetEnterServInfo(server.name, server.id);
    gateChannel->SendPacket(ticket);
}

bool LoginScene::Dispatch(Packet& p) {
    if (p.Is<NET_C2L_proof_sdk_ticketid_result>()) {
        OnTicketResult(p);
        return true;
    }
    if (p.Is<NET_L2C_proof_result>()) {
        OnProofResult(p);
        return true;
    }
    return false;
}

void LoginScene::OnTicketResult(const Packet& p) {
    const auto result = p.TryGet<NET_C2L_proof_sdk_ticketid_result>();
    if (!result) return FailRoad(UnreadableReply());
    if (result->dwErrorID != 0) return FailRoad(StringConfig::GetValue("E_Client_1"));
    LoginDataCache::Instance().SetSDKProofResult(*result);
}

void LoginScene::OnProofResult(const Packet& p) {
    const auto result = p.TryGet<NET_L2C_proof_result>();
    if (!result) return FailRoad(UnreadableReply());
    if (result->dw_error_code != 0) return FailRoad(StringConfig::GetValue("E_Login", result->dw_error_code));
    LoginDataCache::Instance().SetProofResult(*result);
    ReleaseGate();
    ConnectGameChannel(result->szIP.Text());
}

void LoginScene::ConnectGameChannel(const std::string& address) {
    NetManager::Instance()->ConnectGameChannel(address, this, [this](ConnectResult result, std::shared_ptr<NetClient>) {
        OnGameChannelConnectCallback(result);
    });
}

void LoginScene::ConnectGameChannel(int32_t ip, int32_t port) {
    ConnectGameChannel(Format("{0}:{1}", Utils::ConvertIP(ip), port));
}

void LoginScene::OnGameChannelConnectCallback(ConnectResult result) {
    EndWaiting();
    if (result == ConnectResult::success) {
        RequestJoinGameGameChannel();
    } else {
        Tip::Show(StringConfig::GetValue("E_Client_2").append(EnumName(result)));
    }
}

void LoginScene::RequestJoinGameGameChannel() {
    // Should the channel be lost already, OnNetDisconnected tells of it.
    NetManager::Request<NET_SIS_join_game>(LoginDataCache::Instance().MakeJoinRequest(), this,
                                           [this](const NET_SIS_join_game* reply) { OnJoinResult(reply); });
}

void LoginScene::OnJoinResult(const NET_SIS_join_game* reply) {
    if (!reply) {
        Tip::Show(UnreadableReply());
    } else if (reply->dw_error_code != 0) {
        Tip::Show(StringConfig::GetValue("E_SelectRole", reply->dw_error_code));
    } else {
        ShowRecordView();
    }
}

// The role screens start later and so are asked first; this covers the time before them.
bool LoginScene::OnNetDisconnected(NetClient::ErrorCode ec) {
    ShowMainView();
    MessageBox::Show(StringConfig::GetFormatValue("E_Client_3", ec));
    return true;
}

void LoginScene::ReleaseGate() {
    if (const auto gate = std::exchange(gateChannel, nullptr)) gate->Dispose();
    const std::lock_guard lock(callLock);
    callInMainThread.clear();
}

void LoginScene::StartWaiting() {
    Waitting::Start(kWaitConnectGameChannel, kRoadSeconds);
    roadDeadline = Time::RealPrecise() + kRoadSeconds;
}

void LoginScene::EndWaiting() {
    if (std::exchange(roadDeadline, std::nullopt)) Waitting::End(kWaitConnectGameChannel);
}

void LoginScene::AbandonRoad() {
    ReleaseGate();
    EndWaiting();
    Waitting::End(RoleRequests::kWaitEntry);
    NetManager::Instance()->ClearGameChannel();
}

void LoginScene::FailRoad(const std::string& message) {
    ShowMainView();
    Tip::Show(message);
}

}  // namespace tyrsk
