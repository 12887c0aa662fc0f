#include "Zevrin.CoreModule/Network/PacketSnder.h"

#include <algorithm>

namespace zevrin {

void PacketSnder::Push(Packet& p, bool immediatly) {
    if (mEnabledSendingQue && !immediatly) {
        std::lock_guard lock(mQueLock);
        mSendingQue.Enqueue(PacketPtr(p));
    } else {
        std::lock_guard lock(mBuffLock);
        WriteFrame(mBuff, p);
    }
}

size_t PacketSnder::WriteTo(Segment buffer) {
    std::lock_guard lock(mBuffLock);
    TryUpdateSendingBuff();
    const size_t count = std::min<size_t>(mBuff.Available(), buffer.size());
    mBuff.Read(buffer.first(count));
    return count;
}

void PacketSnder::TryUpdateSendingBuff() {
    if (mBuff.Available() >= BUFF_SIZE) return;
    mBuff.DiscardReadBytes();
    std::lock_guard lock(mQueLock);
    while (mSendingQue.Count() > 0 && mBuff.Available() < BUFF_SIZE) WriteFrame(mBuff, *mSendingQue.Dequeue());
}

bool PacketSnder::HasSendingData() const {
    std::lock_guard buffLock(mBuffLock);
    std::lock_guard queLock(mQueLock);
    return mSendingQue.Count() > 0 || mBuff.Available() > 0;
}

void PacketSnder::Clear() {
    ClearQue();
    std::lock_guard lock(mBuffLock);
    mBuff.Clear();
}

void PacketSnder::ClearQue() {
    std::lock_guard lock(mQueLock);
    mSendingQue.Clear();
}

}  // namespace zevrin
