#pragma once

namespace zevrin {

/// Calls `write` with a line for each function of the calling thread's stack. In a signal handler, the first one is the
/// function that the signal has interrupted. A line has the program or library, and the address in its file:
/// "tyrsk+0x1a2b". If the library exports the function, the line ends with its name.
///
/// Allocates no memory, so a signal handler can call it.
void DescribeStack(bool inSignalHandler, void (*write)(const char* line, void* context), void* context = nullptr);

}  // namespace zevrin
