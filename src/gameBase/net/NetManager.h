#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>

#include "Zevrin.CoreModule/ListenerList.h"
#include "Zevrin.CoreModule/Network/NetClient.h"
#include "Zevrin.CoreModule/Network/SentRequests.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "engine/scene/Tasks.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

class NetEventListener;

/// Owns the game channel: updates it each frame, passes its packets to the listeners and reports its events on the main
/// thread. Does not reconnect automatically.
class NetManager : public Component {
public:
    /// Null if InitInstance has not been called.
    static NetManager* Instance();
    static void InitInstance();

    /// Null before the first connect, after ClearGameChannel, and after the connection is lost.
    static std::shared_ptr<NetClient> GameChannel();
    static bool IsConnected();
    /// Sends on the game channel. Returns false when it is not connected, but counts the request in both cases
    /// (SentRequests).
    static bool Send(ConstDataObjectRef message);
    static bool Send(const HotDataObject& message);
    /// Sends a request on the game channel and calls `handler` with the reply. Takes the arguments of
    /// NetClient::Request: message, optional owner, handler. Returns false when there is no game channel.
    template <DataObject Reply, class... Args>
    static bool Request(Args&&... args) {
        SentRequests::Instance().Add();
        const auto channel = GameChannel();
        return channel && channel->Request<Reply>(std::forward<Args>(args)...);
    }

    /// Creates a channel with the game's time-outs and pings. Does not connect it.
    static std::shared_ptr<NetClient> CreateGameChannel();
    static PacketPtr CreatePingPacket();

    NetManager();
    ~NetManager() override;

    /// Opens a new game channel to "host:port". Calls `callback` on the main thread. The result is `connecting` if the
    /// last attempt was less than two seconds ago, and `duplicateLink` if the game is already connected; in both cases
    /// the call comes at once. Otherwise the call comes in a later frame, unless `owner` is destroyed or the channel is
    /// replaced first.
    void ConnectGameChannel(std::string_view host, const Tracked* owner, NetClient::ConnectCallback callback);
    /// Like ConnectGameChannel, but if the last attempt was too recent, it waits and tries again.
    void ConnectInTurn(std::string host, const Tracked* owner, NetClient::ConnectCallback callback);
    /// Closes the game channel without notifying the listeners. Also cancels a waiting ConnectInTurn.
    void ClearGameChannel();

    void AddNetEventListener(NetEventListener* nel);
    void RemoveNetEventListener(NetEventListener* nel);

    /// Queues a task for the main thread, which runs one task per frame. May be called from any thread.
    void RunInMainThread(std::function<void()> task);

    bool Dispatch(Packet& p);
    void DispatchNetDisconnect(NetClient::ErrorCode ec);

    /// Raised each frame after the channel's packets have been handled. Use it to send the requests that
    /// were collected since the last frame.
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
