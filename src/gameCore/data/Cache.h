#pragma once

#include <cstdint>

namespace tyrsk {

/// Returns one region of the player's state, such as the quests for `Cache<QuestRegion>()`. Include the headers of the
/// regions that you use, and DataCache.h only for the whole state. Then a change to a region's header recompiles only
/// the files that use this region.
template <class Region>
Region& Cache();

/// Requests one part of the player's initial state from the server. `eType` is an ERIT_ code.
void RequestInitState(int32_t eType);

}  // namespace tyrsk
