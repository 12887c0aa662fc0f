#include "gameBase/net/NetManager.h"

#include <atomic>
#include <deque>
#include <mutex>

#include "Zevrin.CoreModule/Logger.h"
#include "Zevrin.CoreModule/Network/NetClientIOCP.h"
#include "Zevrin.CoreModule/Numeric.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Time.h"
#include "gameBase/net/NetEventListener.h"
#include "gameBase/net/ServerTime.h"
#include "gameBase/tools/SceneInstance.h"
#include "gameConfigs/GAMECFG.h"
#include "gameProtocal/tyrsk/Clock.h"
#include "gameProtocal/tyrsk/dulm/Home.h"

namespace tyrsk {
namespace {

constexpr double kConnectGapSeconds = 2;
constexpr float kConnectRetrySeconds = 0.25f;
constexpr int kReceiveBufferBytes = 2048;
constexpr int kSendBufferBytes = 1024;
constexpr int kPacketPoolCapacity = 1024;

template <class Message>
bool SendMessage(const Message& message) {
    SentRequests::Instance().Add();
    const auto channel = NetManager::GameChannel();
    if (!channel || !channel->Connected()) return false;
    channel->SendPacket(message);
    return true;
}

}  // namespace

COMPONENT(NetManager, Component) {}
COMPONENT(NetEventListener, Component) {}

class NetManager::TaskQueue {
public:
    void Add(std::function<void()> task) {
        const std::lock_guard lock(mutex);
        tasks.push_back(std::move(task));
    }

    std::function<void()> Take() {
        const std::lock_guard lock(mutex);
        if (tasks.empty()) return {};
        std::function<void()> task = std::move(tasks.front());
        tasks.pop_front();
        return task;
    }

private:
    std::mutex mutex;
    std::deque<std::function<void()>> tasks;
};

/// A game channel with the callback of its connect. Events contain the link's serial number, so that events of a
/// replaced channel are ignored.
class NetManager::Link final : public INetEventHandler {
public:
    Link(NetManager& manager, int serial) : manager(manager), serial(serial) { channel->SetNetEventHandler(this); }
    ~Link() { channel->Dispose(); }

    bool OnNetDisconnect(NetClient::ErrorCode ec) override {
        Logger::Error("OnNetError:{0}", ec);
        lost = true;
        manager.RunInMainThread([&manager = manager, serial = serial, ec] { manager.OnLinkLost(serial, ec); });
        return true;
    }

    bool Dispatch(Packet& p) override { return manager.Dispatch(p); }

    NetManager& manager;
    const int serial;
    const std::shared_ptr<NetClient> channel = CreateGameChannel();
    std::atomic<bool> lost = false;
    Owner callbackOwner;
    NetClient::ConnectCallback callback;
};

NetManager::NetManager() : callInMainThread(std::make_unique<TaskQueue>()) {}
NetManager::~NetManager() = default;

NetManager* NetManager::Instance() {
    return SceneInstance<NetManager>::Get();
}

void NetManager::InitInstance() {
    if (Instance()) return;
    Node* const node = Node::Create("NetManager");
    SceneInstance<NetManager>::Set(node->Add<NetManager>());
    Packet::ChangePoolCapacity(kPacketPoolCapacity);
    node->KeepAcrossScenes();
}

void NetManager::OnCreate() {
    if (!Instance()) return;
    Logger::Error("{0} is Singleton!", "NetManager");
    GetNode()->Destroy();
}

std::shared_ptr<NetClient> NetManager::GameChannel() {
    const NetManager* manager = Instance();
    return manager && manager->link && !manager->link->lost ? manager->link->channel : nullptr;
}

bool NetManager::IsConnected() {
    const auto channel = GameChannel();
    return channel && channel->Connected();
}

bool NetManager::Send(ConstDataObjectRef message) {
    return SendMessage(message);
}

bool NetManager::Send(const HotDataObject& message) {
    return SendMessage(message);
}

std::shared_ptr<NetClient> NetManager::CreateGameChannel() {
    const GAMECFG& config = GAMECFG::Instance();
    auto channel = std::make_shared<NetClientIOCP>(config.heartbeatTimeout, config.pingTimeGap, kReceiveBufferBytes,
                                                   kSendBufferBytes, true);
    channel->pingCreator = CreatePingPacket;
    return channel;
}

PacketPtr NetManager::CreatePingPacket() {
    return Packet::Creat(ServerTime::Instance().GetPingObject());
}

void NetManager::ConnectGameChannel(std::string_view host, const Tracked* owner, NetClient::ConnectCallback callback) {
    const bool tooSoon = Time::RealPrecise() - preConnectGameChannelTime < kConnectGapSeconds;
    if (!tooSoon) preConnectGameChannelTime = Time::RealPrecise();
    if (tooSoon || IsConnected()) {
        if (callback) callback(tooSoon ? ConnectResult::connecting : ConnectResult::duplicateLink, nullptr);
        return;
    }

    ClearGameChannel();
    link = std::make_shared<Link>(*this, ++lastSerial);
    link->callbackOwner = Owner(owner);
    link->callback = std::move(callback);
    link->channel->Connect(host, [this, serial = link->serial](ConnectResult result, std::shared_ptr<NetClient>) {
        RunInMainThread([this, serial, result] { OnConnectFinished(serial, result); });
    });
}

void NetManager::ConnectInTurn(std::string host, const Tracked* owner, NetClient::ConnectCallback callback) {
    ConnectGameChannel(host, owner, [=, this](ConnectResult result, std::shared_ptr<NetClient> channel) {
        if (result != ConnectResult::connecting) return callback(result, std::move(channel));
        nextConnect = CallAfter(owner, kConnectRetrySeconds, [=, this] { ConnectInTurn(host, owner, callback); });
    });
}

void NetManager::OnConnectFinished(int serial, ConnectResult result) {
    if (!link || link->serial != serial || link->callbackOwner.IsGone()) return;
    if (const auto callback = std::exchange(link->callback, nullptr)) callback(result, link->channel);
}

void NetManager::ClearGameChannel() {
    nextConnect.Stop();
    if (const auto old = std::exchange(link, nullptr)) old->channel->Dispose();
}

void NetManager::OnLinkLost(int serial, NetClient::ErrorCode ec) {
    if (!link || link->serial != serial) return;
    ClearGameChannel();
    DispatchNetDisconnect(ec);
}

void NetManager::AddNetEventListener(NetEventListener* nel) {
    net_event_listeners.Add(nel);
}

void NetManager::RemoveNetEventListener(NetEventListener* nel) {
    net_event_listeners.Remove(nel);
}

void NetManager::RunInMainThread(std::function<void()> task) {
    callInMainThread->Add(std::move(task));
}

bool NetManager::Dispatch(Packet& p) {
    if (p.Is<NET_SIS_synchronize_time>()) {
        if (const auto reply = p.TryGet<NET_SIS_synchronize_time>()) ServerTime::Instance().AdjustTime(*reply);
        return true;
    }
    if (p.Is<NET_SIS_heartbeat>()) {
        ServerTime::Instance().UpdateDelay(p);
        return true;
    }
    const bool isTaken =
        net_event_listeners.NotifyUntil([&p](NetEventListener& listener) { return listener.OnNetRecived(p); });
    // The game ignores the reply to an upgrade, because the server also sends the building's record. This message is
    // not in the TypeCodeTable, so the channel would warn of it.
    return isTaken || p.Is<dulm::S2C_BuildLevelUp>();
}

void NetManager::DispatchNetDisconnect(NetClient::ErrorCode ec) {
    net_event_listeners.NotifyUntil([ec](NetEventListener& listener) { return listener.OnNetDisconnected(ec); });
}

void NetManager::OnUpdate() {
    // Take the task before the channel is updated, so that tasks added by this update run in a later frame.
    const auto task = callInMainThread->Take();
    // Keep a copy of `link`, because a packet handler may clear it.
    if (const auto driven = link; driven && driven->channel->Connected()) {
        driven->channel->Update(ToInt(Time::RealDelta() * 1000));
        if (GameChannel()) onChannelUpdated();
    }
    if (task) task();
}

void NetEventListener::OnStart() {
    if (NetManager* manager = NetManager::Instance()) manager->AddNetEventListener(this);
}

void NetEventListener::OnDestroy() {
    if (NetManager* manager = NetManager::Instance()) manager->RemoveNetEventListener(this);
}

}  // namespace tyrsk
