#pragma once

#include <cstdint>
#include <string>

#include "gameConfigs/Table.h"

namespace config {

/// A tutorial started by a quest event.
struct TutorialTmpl {
    int32_t id = 0;       // tutorial id
    int32_t questId = 0;  // quest whose event starts it
    int32_t Trigger = 0;  // event: 0 quest accepted, 1 quest completed
    /// 0 click steps: param1 lists the keys of the controls to click, separated by ";"; 1 open the view named
    /// param1 with the arguments of param2 (separated by ";").
    int32_t type = 0;
    std::string param1;  // first parameter, by type
    std::string param2;  // second parameter, by type

    static constexpr const char* CONFIG_FILES[] = {"TutorialTmpl"};
    static KeyedTable<TutorialTmpl>& configs();
    static const TutorialTmpl* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
