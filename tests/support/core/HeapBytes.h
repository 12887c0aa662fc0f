#pragma once

#include <malloc.h>

#include <cstddef>

extern "C" [[gnu::weak]] size_t __sanitizer_get_current_allocated_bytes();

namespace support {

/// Returns how many bytes the process has allocated and not freed, with or without the address sanitizer.
inline double HeapBytes() {
    if (__sanitizer_get_current_allocated_bytes) return static_cast<double>(__sanitizer_get_current_allocated_bytes());
    const struct mallinfo2 heap = mallinfo2();
    return static_cast<double>(heap.uordblks + heap.hblkhd);
}

/// Returns by how much two measurements can differ without a leak. Streams and queues do not always contain the same
/// amount. Without the sanitizer, the freed blocks that malloc keeps also count as allocated.
inline double HeapSlack() {
    return __sanitizer_get_current_allocated_bytes ? 256 : 16 << 10;
}

}  // namespace support
