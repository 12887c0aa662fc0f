#pragma once

#include <cstdint>
#include <string>

#include "Zevrin.CoreModule/ByteBuffer.h"
#include "Zevrin.CoreModule/DataCore/DataObject.h"
#include "Zevrin.CoreModule/DataCore/ObjectCache.h"
#include "Zevrin.CoreModule/RefCounter.h"

namespace zevrin {

class Packet;

/// A counted reference to a packet. To keep a packet after its handler returns, store `PacketPtr(packet)`.
using PacketPtr = Retained<Packet>;

/// A network message in encoded form: its type code and its body.
class Packet final : public RefCounter {
public:
    /// The number of bytes before the body: 4 for the type code and 4 for the packet's size.
    static constexpr int HEAD_SIZE = 8;
    static constexpr int kMaxBodySize = (1 << 20) - 1;

    /// Creates a packet without a type code or body.
    static PacketPtr Creat(bool bUsePacketPool = true);
    static PacketPtr Creat(ConstDataObjectRef msgObject, bool bUsePacketPool = true);
    static PacketPtr Creat(const HotDataObject& msgObject, bool bUsePacketPool = true);

    /// Creates a packet from the bytes that `Encode` has written. Throws like `Decode`.
    static PacketPtr DecodePacket(IReadableBuffer& br, bool bUsePacketPool = true);
    static PacketPtr DecodePacket(ConstSegment data, bool bUsePacketPool = true);

    static void ChangePoolCapacity(int newCapacity);

    /// Replaces the type code and the body. The type code is 0 for a class that is not in the `TypeCodeTable`.
    void Put(ConstDataObjectRef obj);
    void Put(const HotDataObject& obj);

    template <DataObject T>
    bool Is() const {
        return msgDataTypeCode == TypeCodeOf<T>;
    }

    /// Decodes the body into `obj` without checking the type code. Does not change the packet. If the body cannot be
    /// decoded, returns false and logs the error, but not its repeats (see MessageFaults.h).
    bool TryGet(DataObjectRef obj) const;
    bool TryGet(HotDataObject& obj) const;

    /// Decodes the body into a `T` from the `ObjectCache`. Returns nothing when the body cannot be decoded.
    template <DataObject T>
    Pooled<T> TryGet() const {
        Pooled<T> message = ObjectCache::Get<T>();
        if (!TryGet(*message)) message.ReleaseToCache();
        return message;
    }

    /// Writes the type code, the size and the body.
    void Encode(IWritableBuffer& bw) const;
    /// Throws `InvalidDataError` when the size is invalid and `EndOfStreamError` when the body is incomplete.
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
