#pragma once

#include <atomic>
#include <cstdint>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <string_view>

#include "Zevrin.CoreModule/Lifetime.h"
#include "Zevrin.CoreModule/Network/IPEndPoint.h"
#include "Zevrin.CoreModule/Network/Packet.h"
#include "Zevrin.CoreModule/Network/ResponseDispatcher.h"

namespace zevrin {

class INetEventHandler;

enum class ConnectResult : int32_t { success, failed, invalidAddress, duplicateLink, connecting };

/// A channel: one connection to one server. A `std::shared_ptr` must own it.
///
/// - Any thread may send packets and disconnect.
/// - Only the main thread may call `Update`, `Request` and `Dispose`.
/// - The connect callback and `OnNetDisconnect` may run on any thread. They should only forward the event to the main
///   thread, because on most other threads the client's singletons are not available.
///
/// The owner must call `Dispose` when it no longer needs the channel. Otherwise the socket thread could release the
/// last reference, and so destroy the response handlers on the wrong thread.
class NetClient : public std::enable_shared_from_this<NetClient> {
public:
    enum class Status : uint8_t { None, Connecting, ConnectFailed, Connected, Disconnect };
    enum class ErrorCode : uint8_t { None, RecivedError, SendError, HeartbeatTimeout };

    using ConnectCallback = std::function<void(ConnectResult, std::shared_ptr<NetClient>)>;

    virtual ~NetClient() = default;

    /// Connects to "host:port". Blocks while it looks up a host name.
    void Connect(std::string_view connStr, ConnectCallback callback);
    /// The channel is kept alive until `callback` has been called.
    virtual void Connect(const std::optional<IPEndPoint>& endpoint, ConnectCallback callback) = 0;

    /// Closes the connection and discards all queued packets, without notifying the owner. If the channel is still
    /// connecting, its connect callback gets `failed`.
    virtual void Disconnect() = 0;

    /// Disconnects and removes the response handlers. Afterwards neither the owner nor a connect callback is called.
    /// Waits for a callback that is running on another thread, so do not hold a lock that the callback needs.
    void Dispose();

    /// Call this once each frame. Dispatches the received packets, then checks the heartbeat timeout and sends pings.
    virtual void Update(int deltaTimeMs) = 0;

    /// Encodes the message immediately, so it may be a temporary object: `channel.SendPacket(NET_SIC_x{.a = 1})`.
    void SendPacket(ConstDataObjectRef obj);
    void SendPacket(const HotDataObject& obj);
    virtual void SendPacketImpl(Packet& p) = 0;

    /// Sends `request` and calls `handler(Response* reply)` for the next `Response` that the channel's owner does not
    /// consume. `reply` is null when it cannot be decoded. A later request for the same `Response` replaces the
    /// handler.
    template <DataObject Response, class Message, class Handler>
    bool Request(const Message& request, Handler handler) {
        const auto self = shared_from_this();  // A failed send may make the owner release the channel.
        SendPacket(request);
        responseDispatcher.Register<Response>(std::move(handler));
        return true;
    }

    /// Like the other `Request`, but does not call `handler` after `owner` is destroyed.
    template <DataObject Response, class Message, class Handler>
    bool Request(const Message& request, const Tracked* owner, Handler handler) {
        return Request<Response>(request,
                                 [life = Lifetime(owner), handler = std::move(handler)](Response* reply) mutable {
                                     if (life.Alive()) handler(reply);
                                 });
    }

    /// Sets the owner; null removes it. Like `Dispose`, this waits for a running callback.
    void SetNetEventHandler(INetEventHandler* eh);

    Status GetStatus() const { return status; }
    bool Connected() const { return status == Status::Connected; }
    bool IsDisposed() const { return disposedValue; }
    virtual std::optional<IPEndPoint> RemoteEndPoint() const = 0;
    /// The bytes received since the current connection was made.
    virtual int32_t TotalRecivedBytes() const = 0;

    /// Passes a packet to the owner, and to the response handlers if the owner does not consume it.
    void OnPacketRecived(Packet& p);
    /// Disconnects. If the channel was connected, notifies the owner of the error.
    virtual void OnNetError(ErrorCode ec) = 0;
    void OnHeartbeatTimeout() { OnNetError(ErrorCode::HeartbeatTimeout); }
    void SendPingPacket();

    ResponseDispatcher responseDispatcher;
    /// Creates the ping packets. Without this function, no pings are sent.
    std::function<PacketPtr()> pingCreator;
    bool EnablePrintRecivedPacketInfo = false;

protected:
    void ReportConnect(const ConnectCallback& callback, ConnectResult result);
    void ReportError(ErrorCode ec);

    std::atomic<Status> status = Status::None;

private:
    /// Held during the connect callback and `OnNetDisconnect`.
    std::recursive_mutex mReportLock;
    std::atomic<INetEventHandler*> mNetEventHandler = nullptr;
    std::atomic<bool> disposedValue = false;
};

/// The interface for the owner of a channel.
class INetEventHandler {
public:
    /// Called once for each lost connection, on any thread. Return false to let the channel log the error.
    virtual bool OnNetDisconnect(NetClient::ErrorCode ec) = 0;
    /// Called on the main thread for each received packet. Return true to consume the packet.
    virtual bool Dispatch(Packet& p) = 0;

protected:
    ~INetEventHandler() = default;
};

std::string_view EnumName(ConnectResult result);
std::string_view EnumName(NetClient::Status status);
std::string_view EnumName(NetClient::ErrorCode ec);

}  // namespace zevrin
