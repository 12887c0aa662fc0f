#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Marks a part of the HUD that is visible only on maps of the listed scene types. GameUI shows and hides it.
class UIOnlyShowInSpecificSceneType : public Component {
public:
    bool ContainsSceneType(int st) const;

    std::vector<int> specificSceneType;
};

}  // namespace tyrsk
