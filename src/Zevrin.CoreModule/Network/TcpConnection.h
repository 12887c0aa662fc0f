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

/// One socket with its thread, buffers and queues: the part of `NetClientIOCP` that completions may touch.
///
/// The thread keeps the connection alive until `Close` and the last completion. So a late completion finds its
/// buffers whatever became of the channel, cannot disturb the channel's next connection, and nobody waits for it.
class TcpConnection {
public:
    struct Options {
        int rcvBuffSize;
        int sndBuffSize;
        bool isNoDelay;
    };

    /// Milliseconds of the channel's clock, which starts with the connection.
    struct Times {
        std::atomic<int32_t> curTime = 0;
        std::atomic<int32_t> lastRcvTime = 0;
        int32_t lastSndPingTime = 0;
    };

    /// Called once, on the socket thread; `error` is empty on success.
    using ConnectHandler = std::function<void(TcpConnection&, const std::string& error)>;
    /// Called on the socket thread or on one that sends, perhaps once from each.
    using ErrorHandler = std::function<void(TcpConnection&, NetClient::ErrorCode)>;

    /// Starts connecting; throws when the attempt cannot even start.
    static std::shared_ptr<TcpConnection> Open(const IPEndPoint& remote, const Options& options,
                                               ConnectHandler onConnect, ErrorHandler onError);
    ~TcpConnection();

    /// Any thread.
    void Close();
    bool IsClosed() const { return mClosed; }

    /// Any thread. What the socket takes at once is sent before this returns.
    void Send(Packet& p);

    /// The packets that wait for dispatch; main thread only. Never blocks: while the socket thread is cutting new
    /// ones, those are left for the next call.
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
    std::atomic<int> mLocalPort = 0;

    std::vector<uint8_t> mRcvBuffer;
    /// Guards the receiver and its queue.
    mutable std::mutex mRcvLock;
    PacketRcver mPacketRcver;
    PacketQueue mRcvQue;
    PacketQueue mCollected;

    PacketSnder mPacketSnder;
    /// Whoever sets this owns the two members below until it is cleared.
    std::atomic<bool> mIsSendingData = false;
    std::vector<uint8_t> mSndBuffer;
    ConstSegment mUnsent;
    std::atomic<int64_t> mSentBytes = 0;
};

}  // namespace zevrin
