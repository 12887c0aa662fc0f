#pragma once

#include <vector>

#include "engine/render/Sprite.h"
#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Swaps the sprite of the image on its node by a number: `<StateImage configs="0 @theme/a:off, 1 @theme/a:on"/>`.
class StateImage : public Component {
public:
    struct StateConfig {
        int vaule = 0;
        SpritePtr sprite;
    };
    /// For a look that is made of boxes and not of a sprite: the node is shown in that state only.
    struct StateMark {
        int vaule = 0;
        Ref<Node> node;
    };

    /// The last entry for the state wins. Without one, -1 shows the layout's sprite and any other state nothing.
    void SetState(int st);
    int State() const { return curState; }

    std::vector<StateConfig> configs;
    std::vector<StateMark> marks;

private:
    DECLARED(StateImage);

    void OnCreate() override { InitComponent(); }
    void InitComponent();
    SpritePtr SpriteOf(int st) const;

    SpritePtr mDefaultSprite;
    bool hadInitedComponent = false;
    int curState = -1;
};

}  // namespace tyrsk
