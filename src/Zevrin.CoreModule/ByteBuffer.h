#pragma once

#include <vector>

#include "Zevrin.CoreModule/Buffers.h"

namespace zevrin {

template <class T>
class ObjectPool;

/// A growable byte queue: written at its end, read from its position. One owner at a time.
class ByteBuffer final : public IReadableBuffer, public IWritableBuffer {
public:
    static constexpr int DEFAULT_CAPACITY = 16;   ///< the smallest growth step
    static constexpr int MAX_CAPACITY = 5242879;  ///< growing to this size fails

    /// Scratch buffers for any thread: `auto scratch = ByteBuffer::Pool().Rent();`
    static ObjectPool<ByteBuffer>& Pool();

    explicit ByteBuffer(int initCapacity = DEFAULT_CAPACITY);
    /// Read-only, over bytes that must outlive the buffer.
    explicit ByteBuffer(ConstSegment readData);
    ByteBuffer(const ByteBuffer&) = delete;
    ByteBuffer& operator=(const ByteBuffer&) = delete;

    int Capacity() const { return writable ? static_cast<int>(data.size()) : m_len; }
    int Length() const { return m_len; }
    /// All valid bytes, whatever the read position.
    ConstSegment GetAllReadBuff() const { return {mData, static_cast<size_t>(m_len)}; }

    int32_t ReadInt24();  ///< unsigned
    void WriteInt24(int32_t val);
    /// Two 32-bit halves, the high one first.
    int64_t ReadLong2();

    Segment WriteSpace(int count) override;
    Segment GetWritableBuff() override;

    void EnsureCapacity(int minCapacity);
    /// Makes room for `needSpace` more bytes and returns the free space.
    int EnsureSpace(int needSpace);
    /// Moves the unread bytes to the front.
    void DiscardReadBytes();
    /// Keeps the storage.
    void Clear() { m_len = m_pos = 0; }

private:
    void RequireWritable() const;

    std::vector<uint8_t> data;
    bool writable = true;
};

}  // namespace zevrin
