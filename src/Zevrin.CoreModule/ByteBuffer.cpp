#include "Zevrin.CoreModule/ByteBuffer.h"

#include <algorithm>

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Logger.h"
#include "Zevrin.CoreModule/ObjectPool.h"
#include "Zevrin.CoreModule/Utils.h"

namespace zevrin {

constexpr int kPooledCapacity = 1024;
constexpr int kWarnCapacity = 0xFFFF;
constexpr std::string_view kGrowthText = "ByteBuffer EnsureCapacity = {0},stackTrace: \r\n{1} ";

ObjectPool<ByteBuffer>& ByteBuffer::Pool() {
    static ObjectPool<ByteBuffer> pool([] { return std::make_unique<ByteBuffer>(kPooledCapacity); }, {},
                                       &ByteBuffer::Clear);
    return pool;
}

ByteBuffer::ByteBuffer(int initCapacity) {
    if (initCapacity < 0) throw OutOfMemoryError("negative buffer capacity");
    data.resize(initCapacity);
    mData = data.data();
}

ByteBuffer::ByteBuffer(ConstSegment readData) : writable(false) {
    Init(readData);
}

int32_t ByteBuffer::ReadInt24() {
    int32_t value = 0;
    Read({reinterpret_cast<uint8_t*>(&value), 3});
    return value;
}

void ByteBuffer::WriteInt24(int32_t val) {
    Write({reinterpret_cast<const uint8_t*>(&val), 3});
}

int64_t ByteBuffer::ReadLong2() {
    if (Available() < 8) throw Error("IndexOutOfRangeException.");
    const int64_t high = ReadInt32();
    const int32_t low = ReadInt32();
    return (high << 32) + (high >= 1 ? int64_t{static_cast<uint32_t>(low)} : int64_t{low});
}

Segment ByteBuffer::WriteSpace(int count) {
    if (count < 0) throw ArgumentOutOfRangeError("negative byte count");
    if (count == 0) return {};
    EnsureCapacity(m_len + count);
    m_len += count;
    return {data.data() + m_len - count, static_cast<size_t>(count)};
}

Segment ByteBuffer::GetWritableBuff() {
    return writable ? Segment(data).subspan(m_len) : Segment();
}

void ByteBuffer::EnsureCapacity(int minCapacity) {
    RequireWritable();
    if (minCapacity < 0) throw OutOfMemoryError("negative buffer capacity");
    if (minCapacity >= MAX_CAPACITY) {
        Logger::Error(kGrowthText, minCapacity, Utils::GetCurrentStackTrace());
        throw OutOfMemoryError("buffer beyond its largest capacity");
    }
    if (minCapacity >= kWarnCapacity && Logger::IsEnabled(LogLevel::Warn)) {
        Logger::Warn(kGrowthText, minCapacity, Utils::GetCurrentStackTrace());
    }
    const int capacity = Capacity();
    if (capacity >= minCapacity) return;
    const int grown = std::max(capacity + std::max(capacity / 2, DEFAULT_CAPACITY), minCapacity);
    data.reserve(grown);
    data.resize(grown);
    mData = data.data();
}

int ByteBuffer::EnsureSpace(int needSpace) {
    EnsureCapacity(m_len + needSpace);
    return Capacity() - m_len;
}

void ByteBuffer::DiscardReadBytes() {
    if (m_pos == 0) return;
    RequireWritable();
    std::copy(data.begin() + m_pos, data.begin() + m_len, data.begin());
    m_len -= m_pos;
    m_pos = 0;
}

void ByteBuffer::RequireWritable() const {
    if (!writable) throw NotSupportedError("Write");
}

}  // namespace zevrin
