#pragma once

#include <cstdint>

namespace tyrsk {

/// Sorts one of the player's containers. Does nothing if the server has not answered the container's last sort yet, and
/// this sort began less than 5 seconds ago.
void SortContainer(int32_t containerType);

}  // namespace tyrsk
