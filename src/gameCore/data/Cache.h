#pragma once

#include <cstdint>

namespace tyrsk {

/// One region of the player's state: `Cache<QuestRegion>()` has the quests. Include the headers of the regions that a
/// file uses, and DataCache.h only for the whole state. A changed region then rebuilds only its users.
template <class Region>
Region& Cache();

/// Requests one part of the player's initial state, an ERIT_ code, from the server.
void RequestInitState(int32_t eType);

}  // namespace tyrsk
