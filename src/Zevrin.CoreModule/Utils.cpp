#include "Zevrin.CoreModule/Utils.h"

#include <execinfo.h>

#include <cstdlib>
#include <memory>

namespace zevrin {

std::string Utils::GetCurrentStackTrace() {
    constexpr int kMaxFrames = 24;
    void* frames[kMaxFrames];
    const int count = backtrace(frames, kMaxFrames);
    const std::unique_ptr<char*[], void (*)(void*)> symbols(backtrace_symbols(frames, count), std::free);
    std::string trace;
    for (int i = 1; symbols && i < count; ++i) trace.append("  at ").append(symbols[i]).append("\n");
    return trace;
}

}  // namespace zevrin
