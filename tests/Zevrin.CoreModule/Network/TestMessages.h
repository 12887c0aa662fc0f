#pragma once

#include <cstdint>
#include <initializer_list>
#include <vector>

#include "Zevrin.CoreModule/ByteBuffer.h"
#include "Zevrin.CoreModule/Network/Packet.h"

namespace zevrin::nettest {

using Bytes = std::vector<uint8_t>;

struct Numbered {
    int32_t number = 0;
};

struct Bulky {
    int32_t sender = 0;
    int32_t number = 0;
    Bytes payload;
};

/// The only test message that has no type code.
struct Unregistered {
    int32_t number = 0;
};

constexpr int32_t kNumbered = TypeCodeOf<Numbered>;

/// Returns the numbers in their network format.
Bytes Words(std::initializer_list<int32_t> words);

/// Returns a message block with a `Numbered` for each number.
Bytes NumberBlock(std::initializer_list<int32_t> numbers);

Bytes operator+(Bytes a, const Bytes& b);

}  // namespace zevrin::nettest
