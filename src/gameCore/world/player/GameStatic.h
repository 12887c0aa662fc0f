#pragma once

#include <memory>

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace engine {
class LayoutTemplate;
}

namespace tyrsk {

class LogicState;

/// What the player's unit hands on to its successor on the next map.
class GameStatic : public Component {
public:
    /// Empty before the first map.
    static Ref<GameStatic> Instance();
    /// From the layout "static/gamestatic". Logs an error when there is one already.
    static void CreateInstance(const LayoutTemplate& layout);

    /// The automation to resume. Its host may be gone: read its goal, and never run it.
    std::shared_ptr<LogicState> mLogicState;
};

}  // namespace tyrsk
