#pragma once

#include <deque>
#include <string>

#include "engine/ui/BoxPart.h"
#include "gameBase/Prelude.h"

namespace engine {
class Label;
}

namespace tyrsk {

/// The marquee for broadcasts. Texts move from right to left, one after another.
class GameScrollerTip : public BoxPart {
public:
    void Show(std::string str);
    /// Called once a frame, even while this component is inactive.
    void UpdateByGameUI(float dt);

private:
    DECLARED(GameScrollerTip);

    void StartNext();

    /// Anchored so that the position (0, 0) is just outside the right edge.
    Ref<Label> mText;
    float scrollSpeed = 100;
    std::deque<std::string> tipQue;
    float showNextWait = 0;
};

}  // namespace tyrsk
