#pragma once

#include "Zevrin.CoreModule/Errors.h"

namespace zevrin {

/// Returns the object to which a plain or shared pointer refers. Throws when the pointer is null. For the handlers of a
/// window, because a script can call them before the window has data.
template <class Pointer>
auto& Existing(const Pointer& pointer) {
    if (!pointer) throw InvalidOperationError("the window has no data yet");
    return *pointer;
}

}  // namespace zevrin
