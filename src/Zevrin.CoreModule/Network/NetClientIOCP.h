#pragma once

#include <atomic>
#include <memory>
#include <mutex>
#include <vector>

#include "Zevrin.CoreModule/Network/NetClient.h"
#include "Zevrin.CoreModule/Network/TcpConnection.h"

namespace zevrin {

/// The TCP channel. Connects and receives complete on a socket thread; the main thread collects packets in `Update`.
/// A peer that closes is not reported as such: the heartbeat finds it out.
class NetClientIOCP final : public NetClient {
public:
    /// Times in milliseconds of the clock that `Update` advances, sizes in bytes.
    NetClientIOCP(int heartbeatTimeout, int pingTimeSpan, int rcvBuffSize, int sndBuffSize, bool bNoDelay);
    ~NetClientIOCP() override;

    using NetClient::Connect;
    void Connect(const std::optional<IPEndPoint>& endpoint, ConnectCallback callback) override;
    void Disconnect() override;
    void Update(int deltaTimeMs) override;
    void SendPacketImpl(Packet& p) override;
    void OnNetError(ErrorCode ec) override;
    std::optional<IPEndPoint> RemoteEndPoint() const override;
    int32_t TotalRecivedBytes() const override;
    /// These two give 0 without a connection.
    int LocalPort() const;
    int64_t TotalSentBytes() const;
    /// Whether the socket thread has changed the status, and is about to tell of it.
    bool IsReporting() const { return mReports > 0; }

    /// The channels that were told to connect under the current runtime and still exist.
    static std::vector<std::shared_ptr<NetClientIOCP>> OfRuntime();

private:
    std::shared_ptr<TcpConnection> Current() const;
    /// The connection while the status is `Connected`.
    std::shared_ptr<TcpConnection> Established() const;
    std::shared_ptr<TcpConnection> OpenConnection(const IPEndPoint& endpoint, ConnectCallback callback);
    /// Closes and forgets the connection. The caller holds the state lock.
    void ResetConnection(Status newStatus);
    ConnectResult FinishConnect(TcpConnection& connection, const std::string& error);
    /// Does nothing when the channel has moved on from `connection`.
    void OnConnectionError(const TcpConnection* connection, ErrorCode ec);
    void DispatchReceived(TcpConnection& connection);

    const int mHeartbeatTimeout;
    const int mPingTimeSpan;
    const TcpConnection::Options mOptions;

    /// Keeps `status` and `mConnection` in step. Nobody is called back while it is held.
    mutable std::mutex mStateLock;
    std::shared_ptr<TcpConnection> mConnection;
    std::atomic<int> mReports = 0;
};

}  // namespace zevrin
