#pragma once

#include "Zevrin.CoreModule/ByteBuffer.h"
#include "Zevrin.CoreModule/Network/Framing.h"

namespace zevrin {

/// Gathers received bytes and cuts them into packets. One thread at a time.
class PacketRcver {
public:
    explicit PacketRcver(bool usePacketPool = true) : mUsePacketPool(usePacketPool) {}

    /// Throws when the bytes that wait for their block to end outgrow a `ByteBuffer`.
    void PushData(ConstSegment data) {
        mBuff.DiscardReadBytes();
        mBuff.Write(data);
        mTotalBytes += static_cast<int32_t>(data.size());
    }

    /// Cuts one whole block into `ret`, if there is one. Throws when the stream is broken.
    bool Build(PacketQueue& ret) { return ReadBlock(mBuff, ret, mUsePacketPool); }

    void Clear() {
        mBuff.Clear();
        mTotalBytes = 0;
    }

    int32_t TotalBytes() const { return mTotalBytes; }

private:
    static constexpr int kInitialCapacity = 1280;

    ByteBuffer mBuff{kInitialCapacity};
    const bool mUsePacketPool;
    int32_t mTotalBytes = 0;
};

}  // namespace zevrin
