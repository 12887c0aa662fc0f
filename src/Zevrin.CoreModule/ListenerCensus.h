#pragma once

#include <cstddef>

#include "Zevrin.CoreModule/Runtime.h"

namespace zevrin {

/// Counts the entries of all listener lists and events, dead ones included; for finding leaks. Counting begins when
/// the instance is first asked for.
struct ListenerCensus : Singleton<ListenerCensus> {
    static void Note(ptrdiff_t change) {
        if (ListenerCensus* census = TryInstance()) census->entries += change;
    }

    ptrdiff_t entries = 0;
};

}  // namespace zevrin
