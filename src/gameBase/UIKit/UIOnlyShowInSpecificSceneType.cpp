#include "gameBase/UIKit/UIOnlyShowInSpecificSceneType.h"

#include <algorithm>

#include "engine/scene/Declare.h"

namespace tyrsk {

COMPONENT(UIOnlyShowInSpecificSceneType, Component) {
    FIELD(specificSceneType);
}

bool UIOnlyShowInSpecificSceneType::ContainsSceneType(int st) const {
    return std::ranges::find(specificSceneType, st) != specificSceneType.end();
}

}  // namespace tyrsk
