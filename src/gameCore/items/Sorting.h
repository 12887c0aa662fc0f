#pragma once

#include <cstdint>

namespace tyrsk {

/// Sorts one of the player's containers. Does nothing while the answer to the container's last sort is pending, for a
/// few seconds at most.
void SortContainer(int32_t containerType);

}  // namespace tyrsk
