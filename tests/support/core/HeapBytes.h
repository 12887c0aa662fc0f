#pragma once

#include <malloc.h>

#include <cstddef>

extern "C" [[gnu::weak]] size_t __sanitizer_get_current_allocated_bytes();

namespace support {

/// What the process has allocated and not freed, with the address sanitizer or without.
inline double HeapBytes() {
    if (__sanitizer_get_current_allocated_bytes) return static_cast<double>(__sanitizer_get_current_allocated_bytes());
    const struct mallinfo2 heap = mallinfo2();
    return static_cast<double>(heap.uordblks + heap.hblkhd);
}

/// How far two readings may lie apart although nothing has leaked: for what a stream or a queue happens to hold just
/// then and, without the sanitizer, for the freed blocks that malloc keeps at hand, which count as allocated.
inline double HeapSlack() {
    return __sanitizer_get_current_allocated_bytes ? 256 : 16 << 10;
}

}  // namespace support
