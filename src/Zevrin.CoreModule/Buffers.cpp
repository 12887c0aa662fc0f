#include "Zevrin.CoreModule/Buffers.h"

#include <algorithm>
#include <cstring>
#include <limits>

#include "Zevrin.CoreModule/Errors.h"

namespace zevrin {
namespace {

int CheckedSize(ConstSegment bytes) {
    if (bytes.size() > std::numeric_limits<int>::max()) throw ArgumentOutOfRangeError("more than 2 GiB of bytes");
    return static_cast<int>(bytes.size());
}

template <class T>
T ReadNumber(IReadableBuffer& buffer) {
    T value;
    buffer.Read({reinterpret_cast<uint8_t*>(&value), sizeof(T)});
    return value;
}

template <class T>
void WriteNumber(IWritableBuffer& buffer, T value) {
    std::memcpy(buffer.WriteSpace(sizeof(T)).data(), &value, sizeof(T));
}

}  // namespace

void IReadableBuffer::Init(ConstSegment bytes) {
    m_len = CheckedSize(bytes);
    mData = bytes.data();
    m_pos = 0;
}

uint8_t IReadableBuffer::ReadByte() {
    if (m_pos >= m_len) throw IndexOutOfRangeError("no byte left to read");
    return mData[m_pos++];
}

int32_t IReadableBuffer::ReadInt16() {
    return ReadNumber<int16_t>(*this);
}

int32_t IReadableBuffer::ReadInt32() {
    return ReadNumber<int32_t>(*this);
}

int64_t IReadableBuffer::ReadInt64() {
    return ReadNumber<int64_t>(*this);
}

void IReadableBuffer::Read(Segment target) {
    if (std::ssize(target) > Available()) throw EndOfStreamError("read beyond the end of the buffer");
    std::copy_n(mData + m_pos, target.size(), target.data());
    m_pos += static_cast<int>(target.size());
}

ConstSegment IReadableBuffer::ReadBytes(int count) {
    if (count < 0) throw ArgumentOutOfRangeError("negative byte count");
    const uint8_t* const start = mData + m_pos;
    Skip(count);
    return {start, static_cast<size_t>(count)};
}

void IReadableBuffer::MoveTo(int64_t position) {
    if (position < 0 || position > m_len) throw ArgumentOutOfRangeError("position outside the buffer");
    m_pos = static_cast<int>(position);
}

void IWritableBuffer::WriteByte(uint8_t val) {
    WriteNumber(*this, val);
}

void IWritableBuffer::WriteInt16(int32_t val) {
    WriteNumber(*this, static_cast<int16_t>(val));
}

void IWritableBuffer::WriteInt32(int32_t val) {
    WriteNumber(*this, val);
}

void IWritableBuffer::WriteInt64(int64_t val) {
    WriteNumber(*this, val);
}

void IWritableBuffer::Write(ConstSegment bytes) {
    std::copy_n(bytes.data(), bytes.size(), WriteSpace(CheckedSize(bytes)).data());
}

}  // namespace zevrin
