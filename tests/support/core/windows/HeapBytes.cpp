#include "support/core/HeapBytes.h"

#include <malloc.h>

namespace support {

double HeapBytes() {
    double bytes = 0;
    for (_HEAPINFO block{}; _heapwalk(&block) == _HEAPOK;) bytes += block._useflag == _USEDENTRY ? block._size : 0;
    return bytes;
}

double HeapSlack() {
    return 64 << 10;  // With Wine 10, the sum rises once by about 32 KiB without a leak.
}

}  // namespace support
