#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Marks a part of the HUD that GameUI shows only on maps of the listed scene types.
class UIOnlyShowInSpecificSceneType : public Component {
public:
    bool ContainsSceneType(int st) const;

    std::vector<int> specificSceneType;
};

}  // namespace tyrsk
