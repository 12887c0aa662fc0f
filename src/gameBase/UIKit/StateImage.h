#pragma once

#include <vector>

#include "engine/render/Sprite.h"
#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Shows a different sprite in the image of its node for each state: `<StateImage configs="0 @theme/a:off, 1
/// @theme/a:on"/>`.
class StateImage : public Component {
public:
    struct StateConfig {
        int vaule = 0;
        SpritePtr sprite;
    };
    /// A node that is visible only in this state. To show it in several states, add a mark for each. For states that
    /// are drawn with boxes instead of a sprite.
    struct StateMark {
        int vaule = 0;
        Ref<Node> node;
    };

    /// Uses the last entry of `configs` for the state. Without an entry, -1 shows the layout's sprite and any other
    /// state no sprite.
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
