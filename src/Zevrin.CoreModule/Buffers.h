#pragma once

#include <bit>
#include <cstdint>
#include <span>
#include <string_view>

namespace zevrin {

static_assert(std::endian::native == std::endian::little, "the codec copies numbers as they lie in memory");

/// A view of bytes that another object owns. A segment returned by a buffer is valid until the next write to that
/// buffer.
using Segment = std::span<uint8_t>;
using ConstSegment = std::span<const uint8_t>;

inline ConstSegment AsBytes(std::string_view text) {
    return {reinterpret_cast<const uint8_t*>(text.data()), text.size()};
}

inline std::string_view AsText(ConstSegment bytes) {
    return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

/// Reads values from contiguous bytes. Integers are little-endian. A failed read throws and leaves the position
/// unchanged.
class IReadableBuffer {
public:
    int Available() const { return m_len - m_pos; }
    int Position() const { return m_pos; }

    uint8_t ReadByte();
    int32_t ReadInt16();  ///< sign-extended
    int32_t ReadInt32();
    int64_t ReadInt64();
    /// Reads as many bytes as `target` has room for.
    void Read(Segment target);
    ConstSegment ReadBytes(int count);
    /// All unread bytes. Does not change the position.
    ConstSegment GetReadableBuff() const { return {mData + m_pos, static_cast<size_t>(Available())}; }
    void Skip(int n) { MoveTo(int64_t{m_pos} + n); }
    void Seek(int newPosition) { MoveTo(newPosition); }

protected:
    ~IReadableBuffer() = default;
    void Init(ConstSegment bytes);

    const uint8_t* mData = nullptr;
    int m_len = 0;
    int m_pos = 0;

private:
    void MoveTo(int64_t position);
};

/// Appends values to a sequence of bytes. Integers are little-endian.
class IWritableBuffer {
public:
    void WriteByte(uint8_t val);
    void WriteInt16(int32_t val);  ///< writes the low 16 bits
    void WriteInt32(int32_t val);
    void WriteInt64(int64_t val);
    /// `bytes` must not point into this buffer.
    void Write(ConstSegment bytes);

    /// Appends `count` bytes and returns them, so that the caller can fill them.
    virtual Segment WriteSpace(int count) = 0;
    /// The free space after the written bytes. To keep bytes that you put there, call WriteSpace with their count.
    virtual Segment GetWritableBuff() = 0;

protected:
    ~IWritableBuffer() = default;
};

}  // namespace zevrin
