#pragma once

#include <deque>
#include <string>

#include "engine/ui/BoxPart.h"
#include "gameBase/Prelude.h"

namespace engine {
class Label;
}

namespace tyrsk {

/// The marquee for broadcasts: texts cross it from right to left, one after another.
class GameScrollerTip : public BoxPart {
public:
    void Show(std::string str);
    /// Once a frame, active or not.
    void UpdateByGameUI(float dt);

private:
    DECLARED(GameScrollerTip);

    void StartNext();

    /// At its anchored origin it lies just beyond the right edge.
    Ref<Label> mText;
    float scrollSpeed = 100;
    std::deque<std::string> tipQue;
    float showNextWait = 0;
};

}  // namespace tyrsk
