#include "support/core/EndTests.h"

#include <windows.h>

#include <cstdio>

namespace support {

// Ends the program at once. A normal end may take more than half a second after drawing on a busy machine. Wine then
// kills the program, and a test that has passed counts as failed.
void EndTests(int result) {
    std::fflush(nullptr);
    TerminateProcess(GetCurrentProcess(), static_cast<UINT>(result));
    __builtin_unreachable();
}

}  // namespace support
