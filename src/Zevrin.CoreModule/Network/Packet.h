#pragma once

#include <cstdint>
#include <string>

#include "Zevrin.CoreModule/ByteBuffer.h"
#include "Zevrin.CoreModule/DataCore/DataObject.h"
#include "Zevrin.CoreModule/DataCore/ObjectCache.h"
#include "Zevrin.CoreModule/RefCounter.h"

namespace zevrin {

class Packet;

/// A handler that needs its packet beyond the call keeps `PacketPtr(packet)`.
using PacketPtr = Retained<Packet>;

/// One message in transit: its type code and its encoded body.
class Packet final : public RefCounter {
public:
    /// The type code and the size in front of every body.
    static constexpr int HEAD_SIZE = 8;
    static constexpr int kMaxBodySize = (1 << 20) - 1;

    /// A packet without code or body.
    static PacketPtr Creat(bool bUsePacketPool = true);
    static PacketPtr Creat(ConstDataObjectRef msgObject, bool bUsePacketPool = true);
    static PacketPtr Creat(const HotDataObject& msgObject, bool bUsePacketPool = true);

    /// Reads what `Encode` wrote; throws like `Decode`.
    static PacketPtr DecodePacket(IReadableBuffer& br, bool bUsePacketPool = true);
    static PacketPtr DecodePacket(ConstSegment data, bool bUsePacketPool = true);

    static void ChangePoolCapacity(int newCapacity);

    /// Replaces code and body. A class that is not in the `TypeCodeTable` gets code 0.
    void Put(ConstDataObjectRef obj);
    void Put(const HotDataObject& obj);

    template <DataObject T>
    bool Is() const {
        return msgDataTypeCode == TypeCodeOf<T>;
    }

    /// Decodes the body, whatever the code says, and leaves the packet as it was. A failure is logged.
    bool TryGet(DataObjectRef obj) const;
    bool TryGet(HotDataObject& obj) const;

    /// The body as a `T` from the `ObjectCache`; nothing when it does not decode.
    template <DataObject T>
    Pooled<T> TryGet() const {
        Pooled<T> message = ObjectCache::Get<T>();
        if (!TryGet(*message)) message.ReleaseToCache();
        return message;
    }

    /// Writes code, size and body.
    void Encode(IWritableBuffer& bw) const;
    /// Throws `InvalidDataError` for an impossible size and `EndOfStreamError` when the body is not all there.
    void Decode(IReadableBuffer& br);

    int CalculateFullSize() const { return msgData.Length() + HEAD_SIZE; }
    void Clear();
    std::string ToString() const;

    int32_t msgDataTypeCode = 0;
    ByteBuffer msgData;

private:
    explicit Packet(bool isPoolManaged);
    static ObjectPool<Packet>& Pool();
    void OnReleased() override;

    const bool mIsPoolManaged;
};

}  // namespace zevrin
