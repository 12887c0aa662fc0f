#pragma once

#if defined(__SANITIZE_ADDRESS__)
#include <sanitizer/lsan_interface.h>
#endif

namespace engine {

/// Create one of these around calls into the desktop and its graphics driver. They never free some of their memory,
/// which the leak checker would otherwise report.
#if defined(__SANITIZE_ADDRESS__)
using DriverScope = __lsan::ScopedDisabler;
#else
struct [[maybe_unused]] DriverScope {};
#endif

}  // namespace engine
