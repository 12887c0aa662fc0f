#pragma once

#include <cstdint>

namespace tyrsk {

/// Sorts one of the player's containers. Does nothing while the server has not replied to the container's last sort,
/// for a few seconds at most.
void SortContainer(int32_t containerType);

}  // namespace tyrsk
