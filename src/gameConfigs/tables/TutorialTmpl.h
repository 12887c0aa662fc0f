#pragma once

#include <cstdint>
#include <string>

#include "gameConfigs/Table.h"

namespace config {

/// A tutorial. It starts when a quest is accepted or completed.
struct TutorialTmpl {
    int32_t id = 0;       // tutorial id
    int32_t questId = 0;  // the quest that starts the tutorial
    int32_t Trigger = 0;  // 0: starts when the quest is accepted; 1: when it is completed
    /// 0: the player must click the buttons with the keys `param1` (separated by ";"). 1: the window `param1` opens
    /// with the parameters `param2` (separated by ";").
    int32_t type = 0;
    std::string param1;  // see type
    std::string param2;  // see type

    static constexpr const char* CONFIG_FILES[] = {"TutorialTmpl"};
    static KeyedTable<TutorialTmpl>& configs();
    static const TutorialTmpl* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
