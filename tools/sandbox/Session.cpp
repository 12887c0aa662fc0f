#include "sandbox/Session.h"

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Logger.h"
#include "Zevrin.CoreModule/Network/Framing.h"
#include "Zevrin.CoreModule/ObjectPool.h"
#include "sandbox/Socket.h"
#include "sandbox/Wiretap.h"

namespace sandbox {

constexpr int kReadBytes = 4096;

Session::Session(ServerKind kind, std::unique_ptr<Socket> socket)
    : kind(kind), peerPort(socket->PeerPort()), socket(std::move(socket)) {}

Session::~Session() {
    if (cut) socket->Reset();
}

void Session::Send(ConstDataObjectRef message) {
    PacketPtr packet = Packet::Creat(message);
    // Computes the type code from the class name, because a few classes are not registered in the client.
    packet->msgDataTypeCode = CRC32::GetCRC32ASCII(message.type->name);
    SendPacket(std::move(packet));
}

void Session::SendPacket(PacketPtr packet) {
    if (wiretap) wiretap(*packet);
    if (const auto held = late.find(packet->msgDataTypeCode); held != late.end()) {
        latecomers.emplace(clock + held->second, std::move(packet));
    } else {
        Enqueue(packet);
    }
}

void Session::Enqueue(const PacketPtr& packet) {
    const auto block = ByteBuffer::Pool().Rent();
    WriteBlock(*block, {&packet, 1});
    SendRaw(block->GetAllReadBuff());
}

void Session::SendRaw(ConstSegment bytes) {
    if (silent) return;
    const double due = clock + delay;
    if (outgoing.empty() || outgoing.back().due < due) outgoing.push_back({due, {}});
    outgoing.back().bytes.insert(outgoing.back().bytes.end(), bytes.begin(), bytes.end());
}

bool Session::IsOpen() const {
    return !cut && socket->IsOpen();
}

PacketPtr Session::Receive() {
    try {
        while (IsOpen()) {
            if (PacketPtr packet = ReadFrame(incoming)) return packet;
            incoming.DiscardReadBytes();
            incoming.EnsureSpace(kReadBytes);
            const int count = static_cast<int>(socket->Read(incoming.GetWritableBuff()));
            if (count == 0) break;
            incoming.WriteSpace(count);
            bytesRead += count;
        }
    } catch (const Error& error) {
        Logger::Warn("sandbox: broken stream: {0}", error.what());
        Cut();
    }
    return {};
}

void Session::Flush(float seconds) {
    clock += seconds;
    while (!latecomers.empty() && latecomers.begin()->first <= clock)
        Enqueue(latecomers.extract(latecomers.begin()).mapped());
    while (IsOpen() && !outgoing.empty() && outgoing.front().due <= clock) {
        std::vector<uint8_t>& bytes = outgoing.front().bytes;
        const auto count = static_cast<ptrdiff_t>(socket->Write(bytes));
        bytesWritten += count;
        bytes.erase(bytes.begin(), bytes.begin() + count);
        if (!bytes.empty()) return;
        outgoing.pop_front();
    }
    if (closing && outgoing.empty()) socket->Close();
}

}  // namespace sandbox
