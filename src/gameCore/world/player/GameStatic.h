#pragma once

#include <memory>

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace engine {
class LayoutTemplate;
}

namespace tyrsk {

class LogicState;

/// Keeps an automation when the map changes, so that it can continue on the next map.
class GameStatic : public Component {
public:
    /// Empty before the first map.
    static Ref<GameStatic> Instance();
    /// Creates the instance from the layout "static/gamestatic". Logs an error if it already exists.
    static void CreateInstance(const LayoutTemplate& layout);

    /// The kept automation, or null. Its unit may already be destroyed, so read only its data and never run it.
    std::shared_ptr<LogicState> mLogicState;
};

}  // namespace tyrsk
