#pragma once

#include <cstdint>

namespace tyrsk {

/// Sorts one of the player's containers. Does nothing while the container's last sort awaits the server's answer. After
/// 5 seconds without an answer, the player can sort again.
void SortContainer(int32_t containerType);

}  // namespace tyrsk
