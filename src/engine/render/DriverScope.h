#pragma once

#if defined(__SANITIZE_ADDRESS__)
#include <sanitizer/lsan_interface.h>
#endif

namespace engine {

/// While an object of this type exists, the leak checker ignores new allocations. Create one around calls into the
/// desktop's libraries and the graphics driver, because they never free some of their memory.
#if defined(__SANITIZE_ADDRESS__)
using DriverScope = __lsan::ScopedDisabler;
#else
struct [[maybe_unused]] DriverScope {};
#endif

}  // namespace engine
