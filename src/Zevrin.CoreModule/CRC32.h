#pragma once

#include <array>
#include <cstdint>
#include <string_view>

#include "Zevrin.CoreModule/Buffers.h"

namespace zevrin {

/// Computes the checksum for type codes and server ids. It differs from the common CRC-32: the first four bytes
/// initialise the register, no bits are reflected and no zeros are appended. The servers compute the same checksum, so
/// it must not change.
class CRC32 {
    // Defined first, because clang cannot evaluate a member template that is defined after its use.
    static constexpr std::array<uint32_t, 256> crcTable = [] {
        constexpr uint32_t kPolynomial = 0x04C11DB7;
        std::array<uint32_t, 256> table{};
        for (uint32_t i = 0; i < table.size(); ++i) {
            uint32_t entry = i << 24;
            for (int bit = 0; bit < 8; ++bit) entry = (entry << 1) ^ (entry >> 31 ? kPolynomial : 0);
            table[i] = entry;
        }
        return table;
    }();

    static constexpr uint32_t Checksum(const auto& bytes) {
        uint32_t crc = 0;
        for (size_t i = 0; i < 4; ++i) crc = crc << 8 | (i < bytes.size() ? static_cast<uint8_t>(bytes[i]) : 0);
        crc = ~crc;
        for (size_t i = 4; i < bytes.size(); ++i)
            crc = crcTable[crc >> 24] ^ (crc << 8 | static_cast<uint8_t>(bytes[i]));
        return ~crc;
    }

public:
    static constexpr uint32_t GetCRC32(ConstSegment bytes) { return Checksum(bytes); }

    /// Replaces each character outside ASCII by "?".
    static int32_t GetCRC32ASCII(std::string_view text);
    /// The checksum of the text as little-endian UTF-16.
    static int32_t GetCRC32Unicode(std::string_view text);
    /// Like GetCRC32ASCII, but at compile time. `name` must be ASCII.
    static constexpr int32_t OfName(std::string_view name) { return static_cast<int32_t>(Checksum(name)); }
};

}  // namespace zevrin
