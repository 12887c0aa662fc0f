#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <system_error>
#include <vector>

#include "Zevrin.CoreModule/Network/NetClient.h"
#include "Zevrin.CoreModule/Network/PacketRcver.h"
#include "Zevrin.CoreModule/Network/PacketSnder.h"

namespace zevrin {

/// A socket with its thread, buffers and queues. `NetClientIOCP` creates a new one for each connection.
///
/// The socket thread keeps this object alive until `Close` has been called and the last socket operation has finished.
/// So a late operation still has valid buffers and cannot affect the channel's next connection, and `Close` need not
/// wait.
class TcpConnection {
public:
    struct Options {
        int rcvBuffSize;
        int sndBuffSize;
        bool isNoDelay;
    };

    /// In milliseconds since the connection was made, as counted by `NetClientIOCP::Update`.
    struct Times {
        std::atomic<int32_t> curTime = 0;
        std::atomic<int32_t> lastRcvTime = 0;
        int32_t lastSndPingTime = 0;
    };

    /// Called once, on the socket thread; `error` is empty on success.
    using ConnectHandler = std::function<void(TcpConnection&, const std::string& error)>;
    /// Called at most twice: when receiving fails and when sending fails. Runs on the socket thread or a sending
    /// thread.
    using ErrorHandler = std::function<void(TcpConnection&, NetClient::ErrorCode)>;

    /// Starts to connect. Throws when that fails immediately.
    static std::shared_ptr<TcpConnection> Open(const IPEndPoint& remote, const Options& options,
                                               ConnectHandler onConnect, ErrorHandler onError);
    ~TcpConnection();

    /// Thread-safe.
    void Close();
    bool IsClosed() const { return mClosed; }
    bool IsClosedByServer() const { return mClosedByServer; }

    /// Thread-safe. Sends at once as much as the socket accepts, and the rest as soon as possible.
    void Send(Packet& p);

    /// Returns the packets to dispatch. Main thread only. Never blocks: packets that the socket thread is just
    /// processing are returned by the next call.
    PacketQueue& CollectReceived();

    const IPEndPoint& RemoteEndPoint() const { return mRemote; }
    /// 0 until the connection is made.
    int LocalPort() const { return mLocalPort; }
    int32_t TotalBytes() const;
    int64_t SentBytes() const { return mSentBytes; }

    Times times;

private:
    struct Socket;

    TcpConnection(const IPEndPoint& remote, const Options& options, ErrorHandler onError);
    void StartConnect(bool isNoDelay, ConnectHandler onConnect);
    void Run();

    void StartRcv();
    void ProcessRcved(const std::error_code& error, size_t count);
    void OnRcv(ConstSegment bytes);

    void DoSending();
    bool Flush();
    void FillSendBuffer();
    std::error_code WriteUnsent();
    void SndCompleted(const std::error_code& error);
    void FailSend(const std::error_code& error);

    const IPEndPoint mRemote;
    const ErrorHandler mOnError;
    const std::unique_ptr<Socket> mSocket;
    std::atomic<bool> mClosed = false;
    std::atomic<bool> mClosedByServer = false;
    std::atomic<int> mLocalPort = 0;

    std::vector<uint8_t> mRcvBuffer;
    /// Protects the receiver and its queue.
    mutable std::mutex mRcvLock;
    PacketRcver mPacketRcver;
    PacketQueue mRcvQue;
    PacketQueue mCollected;

    PacketSnder mPacketSnder;
    /// The thread that sets this flag may use the two members below until the flag is cleared.
    std::atomic<bool> mIsSendingData = false;
    std::vector<uint8_t> mSndBuffer;
    ConstSegment mUnsent;
    std::atomic<int64_t> mSentBytes = 0;
};

}  // namespace zevrin
