#pragma once

#if defined(__SANITIZE_ADDRESS__)
#include <sanitizer/lsan_interface.h>
#endif

namespace engine {

/// The desktop's libraries and the graphics driver never free some of their memory, which the leak checker would
/// report. Create one of these around calls into them.
#if defined(__SANITIZE_ADDRESS__)
using DriverScope = __lsan::ScopedDisabler;
#else
struct [[maybe_unused]] DriverScope {};
#endif

}  // namespace engine
