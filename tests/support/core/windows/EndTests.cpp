#include "support/core/EndTests.h"

#include <windows.h>

#include <cstdio>

namespace support {

// Wine kills a program whose normal end takes more than half a second. After drawing on a busy machine, it sometimes
// does, and a test that has passed would fail.
void EndTests(int result) {
    std::fflush(nullptr);
    TerminateProcess(GetCurrentProcess(), static_cast<UINT>(result));
    __builtin_unreachable();
}

}  // namespace support
