#pragma once

#include <cstdint>
#include <string>
#include <utility>

#include "gameConfigs/Table.h"

namespace config {

/// One entry of an NPC dialog's function list.
struct NpcFunction {
    int32_t id = 0;                // function id (listed by MonsterTmpl.functionList)
    int32_t needLv = 0;            // entry shown only from this role level on
    int32_t needProfessional = 0;  // not 0: entry shown only to this profession
    std::string describe;          // entry text
    /// What a click does:
    ///   1  opens the view `parameter` ("name" or "name:argument")
    ///   2  teleports to the posthouse `parameter`
    ///   3  repairs, with the type `parameter` and the part `parameter2`
    ///   4  opens the hot-fix module's equipment upgrade
    ///   5  shows a sub-dialog with the text `parameter2` and the functions listed in `parameter`
    ///   6  returns to the NPC's own dialog
    ///   8  calls the hot-fix module's method `parameter` with `parameter2`
    ///   9  marriage: a proposal when `parameter` is 0, else a confirmation that needs a spouse
    ///   10 buys the Recharge product `parameter`
    ///   11 goes to the cross-server map `parameter`, `parameter2`
    /// 100 is never stored: the dialog adds one such entry for each quest of the NPC, with its id in `parameter`.
    int32_t functionListType = 0;
    std::string parameter;   // first parameter, by functionListType
    std::string parameter2;  // second parameter, by functionListType

    static constexpr const char* CONFIG_FILES[] = {"NpcFunction"};
    static KeyedTable<NpcFunction>& configs();
    static const NpcFunction* Find(int32_t key) { return configs().Find(key); }

    std::pair<int32_t, std::string> Identity() const { return {id, parameter}; }
};

}  // namespace config
