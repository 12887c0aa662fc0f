#pragma once

#include <memory>
#include <vector>

namespace tyrsk {

struct GameBuffData;

/// The buffs of one unit, in order of arrival.
using BuffList = std::vector<std::shared_ptr<GameBuffData>>;

}  // namespace tyrsk
