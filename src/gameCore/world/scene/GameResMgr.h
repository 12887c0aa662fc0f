#pragma once

#include <string>

#include "gameBase/Prelude.h"

namespace engine {
class SkeletonHolder;
}

namespace tyrsk {

struct GameResMgr {
    /// Loads the skeleton of "figures/<res>/<res>" at once and shows it in `view`. False, with the view as it was, when
    /// there is none.
    static bool LoadSkeleton(SkeletonHolder& view, const std::string& res);
};

}  // namespace tyrsk
