#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>

#include "Zevrin.CoreModule/ListenerList.h"
#include "Zevrin.CoreModule/Network/NetClient.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "engine/scene/Tasks.h"
#include "engine/ui/PointerRouter.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

class NetEventListener;

/// Owns the game channel: drives it each frame, offers its packets to the listeners and brings its news to the main
/// thread. Nothing reconnects by itself.
class NetManager : public Component {
public:
    /// Null until InitInstance.
    static NetManager* Instance();
    static void InitInstance();

    /// Null before the first connect, after ClearGameChannel and once the connection is lost.
    static std::shared_ptr<NetClient> GameChannel();
    static bool IsConnected();
    /// Sends on the game channel. False, and nothing else, when that is not connected.
    static bool Send(ConstDataObjectRef message);
    static bool Send(const HotDataObject& message);
    /// Sends a message and waits for its answer: NetClient::Request(message, [owner,] handler) on the game channel.
    /// False, and nothing else, when there is none.
    template <DataObject Reply, class... Args>
    static bool Request(Args&&... args) {
        PointerRouter::Instance().OnOrder();
        const auto channel = GameChannel();
        return channel && channel->Request<Reply>(std::forward<Args>(args)...);
    }

    /// A channel with the game's time-outs and pings, not yet connected.
    static std::shared_ptr<NetClient> CreateGameChannel();
    static PacketPtr CreatePingPacket();

    NetManager();
    ~NetManager() override;

    /// Opens a new game channel to "host:port". The callback runs on the main thread: at once with `connecting` (within
    /// two seconds of the last attempt) or `duplicateLink`, else in a later frame. It is dropped when `owner` goes or
    /// the channel is replaced first.
    void ConnectGameChannel(std::string_view host, const Tracked* owner, NetClient::ConnectCallback callback);
    /// The same, but instead of `connecting` it waits for its turn.
    void ConnectInTurn(std::string host, const Tracked* owner, NetClient::ConnectCallback callback);
    /// No listener hears of it. It also gives up a connect that waits for its turn.
    void ClearGameChannel();

    void AddNetEventListener(NetEventListener* nel);
    void RemoveNetEventListener(NetEventListener* nel);

    /// Queues a task; one runs each frame. Callable from any thread.
    void RunInMainThread(std::function<void()> task);

    bool Dispatch(Packet& p);
    void DispatchNetDisconnect(NetClient::ErrorCode ec);

    /// After the channel's packets of a frame: the time to send requests that were gathered during it.
    Event<> onChannelUpdated;

private:
    class Link;
    class TaskQueue;

    void OnCreate() override;
    void OnUpdate() override;
    void OnDestroy() override { ClearGameChannel(); }
    void OnConnectFinished(int serial, ConnectResult result);
    void OnLinkLost(int serial, NetClient::ErrorCode ec);

    std::unique_ptr<TaskQueue> callInMainThread;
    std::shared_ptr<Link> link;
    TaskHandle nextConnect;
    int lastSerial = 0;
    double preConnectGameChannelTime = -10;
    ListenerList<NetEventListener> net_event_listeners;
};

}  // namespace tyrsk
