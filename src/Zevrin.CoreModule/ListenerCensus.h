#pragma once

#include <cstddef>

#include "Zevrin.CoreModule/Runtime.h"

namespace zevrin {

/// Counts the entries of all listener lists and events, including expired ones, to find leaks. Counting starts with the
/// first call of Instance().
struct ListenerCensus : Singleton<ListenerCensus> {
    static void Add(ptrdiff_t change) {
        if (ListenerCensus* census = TryInstance()) census->entries += change;
    }

    ptrdiff_t entries = 0;
};

}  // namespace zevrin
