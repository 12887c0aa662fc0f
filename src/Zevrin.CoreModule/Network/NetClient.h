#pragma once

#include <atomic>
#include <cstdint>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <string_view>

#include "Zevrin.CoreModule/IPEndPoint.h"
#include "Zevrin.CoreModule/Lifetime.h"
#include "Zevrin.CoreModule/Network/Packet.h"
#include "Zevrin.CoreModule/Network/ResponseDispatcher.h"

namespace zevrin {

class INetEventHandler;

enum class ConnectResult : int32_t { success, failed, invalidAddress, duplicateLink, connecting };

/// A channel: one connection to one server. It must be owned by a `std::shared_ptr`.
///
/// Any thread may send or disconnect; `Update`, `Request` and `Dispose` belong to the main thread. The connect
/// callback and `OnNetDisconnect` run on whichever thread has the news, usually one without a `Runtime`, and should
/// only pass it on to the main thread. An owner ends by calling `Dispose`: the last reference may be let go by the
/// socket thread, which must not be the one to destroy response handlers.
class NetClient : public std::enable_shared_from_this<NetClient> {
public:
    enum class Status : uint8_t { None, Connecting, ConnectFailed, Connected, Disconnect };
    enum class ErrorCode : uint8_t { None, RecivedError, SendError, HeartbeatTimeout };

    using ConnectCallback = std::function<void(ConnectResult, std::shared_ptr<NetClient>)>;

    virtual ~NetClient() = default;

    /// Connects to "host:port". Looking up a host name blocks the caller.
    void Connect(std::string_view connStr, ConnectCallback callback);
    /// A running attempt keeps the channel alive until it has reported.
    virtual void Connect(const std::optional<IPEndPoint>& endpoint, ConnectCallback callback) = 0;

    /// Drops all that is queued and tells the owner nothing. A running attempt reports `failed`.
    virtual void Disconnect() = 0;

    /// Disconnects and drops the response handlers. It waits for a callback that is running on another thread, so
    /// hold no lock that one takes; afterwards neither the owner nor a connect callback is called again.
    void Dispose();

    /// Once a frame: dispatches what has arrived, then applies the heartbeat and ping rule.
    virtual void Update(int deltaTimeMs) = 0;

    /// The message is encoded at once and stays the caller's: `channel.SendPacket(NET_SIC_x{.a = 1})`.
    void SendPacket(ConstDataObjectRef obj);
    void SendPacket(const HotDataObject& obj);
    virtual void SendPacketImpl(Packet& p) = 0;

    /// Sends `request`; the next `Response` that the channel's owner does not consume goes to
    /// `handler(Response* reply)`, with null when it does not decode. A later request for the same class replaces it.
    template <DataObject Response, class Message, class Handler>
    bool Request(const Message& request, Handler handler) {
        const auto self = shared_from_this();  // A failed send may make the owner drop the channel.
        SendPacket(request);
        responseDispatcher.Register<Response>(std::move(handler));
        return true;
    }

    /// The same for a handler that must not run once `owner` has gone.
    template <DataObject Response, class Message, class Handler>
    bool Request(const Message& request, const Tracked* owner, Handler handler) {
        return Request<Response>(request,
                                 [life = Lifetime(owner), handler = std::move(handler)](Response* reply) mutable {
                                     if (life.Alive()) handler(reply);
                                 });
    }

    /// Null for no owner. Like `Dispose`, it waits for a running callback.
    void SetNetEventHandler(INetEventHandler* eh);

    Status GetStatus() const { return status; }
    bool Connected() const { return status == Status::Connected; }
    bool IsDisposed() const { return disposedValue; }
    virtual std::optional<IPEndPoint> RemoteEndPoint() const = 0;
    /// Since the present connection was made.
    virtual int32_t TotalRecivedBytes() const = 0;

    /// Offers a packet to the owner and then to the response handlers.
    void OnPacketRecived(Packet& p);
    /// Disconnects and, if the channel was connected, tells the owner why.
    virtual void OnNetError(ErrorCode ec) = 0;
    void OnHeartbeatTimeout() { OnNetError(ErrorCode::HeartbeatTimeout); }
    void SendPingPacket();

    ResponseDispatcher responseDispatcher;
    /// Without one there are no pings.
    std::function<PacketPtr()> pingCreator;
    bool EnablePrintRecivedPacketInfo = false;

protected:
    void ReportConnect(const ConnectCallback& callback, ConnectResult result);
    void ReportError(ErrorCode ec);

    std::atomic<Status> status = Status::None;

private:
    /// Held while the owner hears of a connect or an error.
    std::recursive_mutex mReportLock;
    std::atomic<INetEventHandler*> mNetEventHandler = nullptr;
    std::atomic<bool> disposedValue = false;
};

/// The owner of a channel.
class INetEventHandler {
public:
    /// Once for each lost connection, on any thread. False leaves it to the channel to log the error.
    virtual bool OnNetDisconnect(NetClient::ErrorCode ec) = 0;
    /// On the main thread. True consumes the packet.
    virtual bool Dispatch(Packet& p) = 0;

protected:
    ~INetEventHandler() = default;
};

std::string_view EnumName(ConnectResult result);
std::string_view EnumName(NetClient::Status status);
std::string_view EnumName(NetClient::ErrorCode ec);

}  // namespace zevrin
