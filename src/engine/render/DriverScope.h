#pragma once

#if defined(__SANITIZE_ADDRESS__)
#include <sanitizer/lsan_interface.h>
#endif

namespace engine {

/// Held around calls into the desktop and its graphics driver. They keep allocations for good, which the leak checker
/// would blame on us.
#if defined(__SANITIZE_ADDRESS__)
using DriverScope = __lsan::ScopedDisabler;
#else
struct [[maybe_unused]] DriverScope {};
#endif

}  // namespace engine
