#include "support/core/HeapBytes.h"

#include <malloc.h>

#include <cstddef>

extern "C" [[gnu::weak]] size_t __sanitizer_get_current_allocated_bytes();

namespace support {

double HeapBytes() {
    if (__sanitizer_get_current_allocated_bytes) return static_cast<double>(__sanitizer_get_current_allocated_bytes());
    const struct mallinfo2 heap = mallinfo2();
    return static_cast<double>(heap.uordblks + heap.hblkhd);
}

double HeapSlack() {
    return __sanitizer_get_current_allocated_bytes ? 256 : 16 << 10;
}

}  // namespace support
