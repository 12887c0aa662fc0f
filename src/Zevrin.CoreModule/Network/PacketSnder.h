#pragma once

#include <mutex>

#include "Zevrin.CoreModule/ByteBuffer.h"
#include "Zevrin.CoreModule/Network/Framing.h"

namespace zevrin {

/// Holds what waits to be sent, and frames packets only shortly before they go. Safe on any thread.
class PacketSnder {
public:
    /// Packets are framed while fewer bytes than this are ready.
    static constexpr int BUFF_SIZE = 1024;

    explicit PacketSnder(bool enableSendingQue = true) : mEnabledSendingQue(enableSendingQue) {}

    /// Queues the packet, which must not be changed from then on; `immediatly` frames it ahead of the queue.
    void Push(Packet& p, bool immediatly = false);

    /// Moves the next bytes into `buffer` and returns how many. Zero means that nothing waits.
    size_t WriteTo(Segment buffer);

    bool HasSendingData() const;
    void Clear();
    void ClearQue();

private:
    void TryUpdateSendingBuff();

    const bool mEnabledSendingQue;
    /// Where both locks are needed, this one comes first.
    mutable std::mutex mBuffLock;
    ByteBuffer mBuff{BUFF_SIZE};
    mutable std::mutex mQueLock;
    PacketQueue mSendingQue;
};

}  // namespace zevrin
