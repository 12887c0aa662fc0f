#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "Zevrin.CoreModule/Buffers.h"

/// Reads and writes single values in binary form, for formats that are coded by hand. Records use
/// DataCore/DataObject.h.
namespace zevrin::BufferExtension {

/// Counts are stored as signed 16-bit values.
inline constexpr size_t kMaxCount = 32767;

bool ReadBoolean(IReadableBuffer& br);
int16_t ReadShort(IReadableBuffer& br);
uint16_t ReadUnsignedShort(IReadableBuffer& br);
int32_t ReadInt(IReadableBuffer& br);
int64_t ReadLong(IReadableBuffer& br);
float ReadFloat(IReadableBuffer& br);
float ReadFloat16(IReadableBuffer& br);
/// Returns "" when the stored byte count is 0 or less.
std::string ReadUTF8(IReadableBuffer& br);
/// Returns a copy of the next `count` bytes; empty when `count` is negative.
std::vector<uint8_t> ReadBytes(IReadableBuffer& br, int count);
std::vector<uint8_t> ReadAllBytes(IReadableBuffer& br);

void WriteBoolean(IWritableBuffer& bw, bool value);
void WriteShort(IWritableBuffer& bw, int32_t value);
void WriteUnsignedShort(IWritableBuffer& bw, int32_t value);
void WriteInt(IWritableBuffer& bw, int32_t value);
void WriteLong(IWritableBuffer& bw, int64_t value);
void WriteFloat(IWritableBuffer& bw, float value);
void WriteFloat16(IWritableBuffer& bw, float value);
void WriteUTF8(IWritableBuffer& bw, std::string_view str);

/// Reads the count of an array whose elements take at least `elementBytes` each. Throws when the count is negative or
/// the buffer is too short for so many elements. So a wrong count cannot allocate a huge array.
size_t ReadCount(IReadableBuffer& br, size_t elementBytes);
/// Throws when `count` is above kMaxCount.
void WriteCount(IWritableBuffer& bw, size_t count);

// T is bool, uint8_t, int16_t, int32_t, int64_t, float or std::string. A fixed array is stored without a count.
template <class T>
std::vector<T> ReadArray(IReadableBuffer& br);
template <class T>
void WriteArray(IWritableBuffer& bw, const std::vector<T>& values);
template <class T>
void ReadFixedArray(IReadableBuffer& br, std::span<T> values);
template <class T>
void WriteFixedArray(IWritableBuffer& bw, std::span<const T> values);

inline constexpr auto ReadBooleanArray = ReadArray<bool>;
inline constexpr auto WriteBooleanArray = WriteArray<bool>;
inline constexpr auto ReadByteArray = ReadArray<uint8_t>;
inline constexpr auto WriteByteArray = WriteArray<uint8_t>;
inline constexpr auto ReadShortArray = ReadArray<int16_t>;
inline constexpr auto WriteShortArray = WriteArray<int16_t>;
inline constexpr auto ReadIntArray = ReadArray<int32_t>;
inline constexpr auto WriteIntArray = WriteArray<int32_t>;
inline constexpr auto ReadFloatArray = ReadArray<float>;
inline constexpr auto WriteFloatArray = WriteArray<float>;
inline constexpr auto ReadLongArray = ReadArray<int64_t>;
inline constexpr auto WriteLongArray = WriteArray<int64_t>;
inline constexpr auto ReadUTF8Array = ReadArray<std::string>;
inline constexpr auto WriteUTF8Array = WriteArray<std::string>;
void WriteFloat16Array(IWritableBuffer& bw, std::span<const float> values);

inline constexpr auto ReadBooleanFixedArray = ReadFixedArray<bool>;
inline constexpr auto WriteBooleanFixedArray = WriteFixedArray<bool>;
inline constexpr auto ReadByteFixedArray = ReadFixedArray<uint8_t>;
inline constexpr auto WriteByteFixedArray = WriteFixedArray<uint8_t>;
inline constexpr auto ReadShortFixedArray = ReadFixedArray<int16_t>;
inline constexpr auto WriteShortFixedArray = WriteFixedArray<int16_t>;
inline constexpr auto ReadIntFixedArray = ReadFixedArray<int32_t>;
inline constexpr auto WriteIntFixedArray = WriteFixedArray<int32_t>;
inline constexpr auto ReadFloatFixedArray = ReadFixedArray<float>;
inline constexpr auto WriteFloatFixedArray = WriteFixedArray<float>;
inline constexpr auto ReadLongFixedArray = ReadFixedArray<int64_t>;
inline constexpr auto WriteLongFixedArray = WriteFixedArray<int64_t>;
inline constexpr auto ReadUTF8FixedArray = ReadFixedArray<std::string>;
inline constexpr auto WriteUTF8FixedArray = WriteFixedArray<std::string>;
void ReadFloat16FixedArray(IReadableBuffer& br, std::span<float> values);
void WriteFloat16FixedArray(IWritableBuffer& bw, std::span<const float> values);

}  // namespace zevrin::BufferExtension
