#include "Zevrin.CoreModule/BufferExtension.h"

#include <type_traits>

#include "Zevrin.CoreModule/CodingHelper.h"
#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Utf16.h"

namespace zevrin::BufferExtension {
namespace {

template <class T>
T ReadValue(IReadableBuffer& br) {
    if constexpr (std::is_same_v<T, std::string>) {
        return ReadUTF8(br);
    } else if constexpr (std::is_same_v<T, bool>) {
        return ReadBoolean(br);
    } else {
        T value;
        br.Read({reinterpret_cast<uint8_t*>(&value), sizeof(T)});
        return value;
    }
}

template <class T>
void WriteValue(IWritableBuffer& bw, const T& value) {
    if constexpr (std::is_same_v<T, std::string>) {
        WriteUTF8(bw, value);
    } else {
        bw.Write({reinterpret_cast<const uint8_t*>(&value), sizeof(T)});
    }
}

template <class T>
constexpr bool kIsNumber = std::is_arithmetic_v<T> && !std::is_same_v<T, bool>;

}  // namespace

bool ReadBoolean(IReadableBuffer& br) {
    return br.ReadByte() != 0;
}

int16_t ReadShort(IReadableBuffer& br) {
    return ReadValue<int16_t>(br);
}

uint16_t ReadUnsignedShort(IReadableBuffer& br) {
    return ReadValue<uint16_t>(br);
}

int32_t ReadInt(IReadableBuffer& br) {
    return br.ReadInt32();
}

int64_t ReadLong(IReadableBuffer& br) {
    return br.ReadInt64();
}

float ReadFloat(IReadableBuffer& br) {
    return CodingHelper::DecodeFloat32(br.ReadInt32());
}

float ReadFloat16(IReadableBuffer& br) {
    return CodingHelper::DecodeFloat16(ReadShort(br));
}

std::string ReadUTF8(IReadableBuffer& br) {
    const int count = br.ReadInt16();
    return count > 0 ? SanitizeUtf8(AsText(br.ReadBytes(count))) : std::string();
}

std::vector<uint8_t> ReadBytes(IReadableBuffer& br, int count) {
    if (count > br.Available()) throw EndOfStreamError("read beyond the end of the buffer");
    if (count <= 0) return {};
    const ConstSegment bytes = br.ReadBytes(count);
    return {bytes.begin(), bytes.end()};
}

std::vector<uint8_t> ReadAllBytes(IReadableBuffer& br) {
    return ReadBytes(br, br.Available());
}

void WriteBoolean(IWritableBuffer& bw, bool value) {
    bw.WriteByte(value ? 1 : 0);
}

void WriteShort(IWritableBuffer& bw, int32_t value) {
    bw.WriteInt16(value);
}

void WriteUnsignedShort(IWritableBuffer& bw, int32_t value) {
    bw.WriteInt16(value);
}

void WriteInt(IWritableBuffer& bw, int32_t value) {
    bw.WriteInt32(value);
}

void WriteLong(IWritableBuffer& bw, int64_t value) {
    bw.WriteInt64(value);
}

void WriteFloat(IWritableBuffer& bw, float value) {
    bw.WriteInt32(CodingHelper::EncodeFloat32(value));
}

void WriteFloat16(IWritableBuffer& bw, float value) {
    bw.WriteInt16(CodingHelper::EncodeFloat16(value));
}

void WriteUTF8(IWritableBuffer& bw, std::string_view str) {
    WriteCount(bw, str.size());
    bw.Write(AsBytes(str));
}

size_t ReadCount(IReadableBuffer& br, size_t elementBytes) {
    const int count = br.ReadInt16();
    if (count < 0) throw OutOfMemoryError("negative array count");
    if (count * elementBytes > static_cast<size_t>(br.Available())) {
        throw EndOfStreamError("array count beyond the end of the buffer");
    }
    return count;
}

void WriteCount(IWritableBuffer& bw, size_t count) {
    if (count > kMaxCount) throw ArgumentOutOfRangeError(Format("{0} elements do not fit a 16-bit count", count));
    bw.WriteInt16(static_cast<int32_t>(count));
}

template <class T>
std::vector<T> ReadArray(IReadableBuffer& br) {
    std::vector<T> values(ReadCount(br, std::is_arithmetic_v<T> ? sizeof(T) : sizeof(int16_t)));
    if constexpr (std::is_same_v<T, bool>) {
        for (auto value : values) value = ReadBoolean(br);
    } else {
        ReadFixedArray<T>(br, values);
    }
    return values;
}

template <class T>
void WriteArray(IWritableBuffer& bw, const std::vector<T>& values) {
    WriteCount(bw, values.size());
    if constexpr (std::is_same_v<T, bool>) {
        for (const bool value : values) WriteBoolean(bw, value);
    } else {
        WriteFixedArray<T>(bw, values);
    }
}

template <class T>
void ReadFixedArray(IReadableBuffer& br, std::span<T> values) {
    if constexpr (kIsNumber<T>) {
        br.Read({reinterpret_cast<uint8_t*>(values.data()), values.size_bytes()});
    } else {
        for (T& value : values) value = ReadValue<T>(br);
    }
}

template <class T>
void WriteFixedArray(IWritableBuffer& bw, std::span<const T> values) {
    if constexpr (kIsNumber<T>) {
        bw.Write({reinterpret_cast<const uint8_t*>(values.data()), values.size_bytes()});
    } else {
        for (const T& value : values) WriteValue(bw, value);
    }
}

void WriteFloat16Array(IWritableBuffer& bw, std::span<const float> values) {
    WriteCount(bw, values.size());
    WriteFloat16FixedArray(bw, values);
}

void ReadFloat16FixedArray(IReadableBuffer& br, std::span<float> values) {
    for (float& value : values) value = ReadFloat16(br);
}

void WriteFloat16FixedArray(IWritableBuffer& bw, std::span<const float> values) {
    for (const float value : values) WriteFloat16(bw, value);
}

#define INSTANTIATE_ARRAYS(T)                                          \
    template std::vector<T> ReadArray(IReadableBuffer&);               \
    template void WriteArray(IWritableBuffer&, const std::vector<T>&); \
    template void ReadFixedArray(IReadableBuffer&, std::span<T>);      \
    template void WriteFixedArray(IWritableBuffer&, std::span<const T>)
INSTANTIATE_ARRAYS(bool);
INSTANTIATE_ARRAYS(uint8_t);
INSTANTIATE_ARRAYS(int16_t);
INSTANTIATE_ARRAYS(int32_t);
INSTANTIATE_ARRAYS(int64_t);
INSTANTIATE_ARRAYS(float);
INSTANTIATE_ARRAYS(std::string);

}  // namespace zevrin::BufferExtension
