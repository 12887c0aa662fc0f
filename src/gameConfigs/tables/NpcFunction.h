#pragma once

#include <cstdint>
#include <string>
#include <utility>

#include "gameConfigs/Table.h"

namespace config {

/// An entry in the dialog of an NPC.
struct NpcFunction {
    int32_t id = 0;                // id, as in MonsterTmpl::functionList
    int32_t needLv = 0;            // minimum level of the player for this entry
    int32_t needProfessional = 0;  // not 0: only players with this profession see the entry
    std::string describe;          // text
    /// What a click does:
    ///   1  opens the window `parameter` ("name" or "name:argument")
    ///   2  teleports to the posthouse `parameter`
    ///   3  repairs equipment: `parameter` is the type of repair, `parameter2` the equipment slot
    ///   4  opens the hot-fix module's equipment upgrade
    ///   5  shows the text `parameter2` with the entries `parameter` (ids, separated by "|")
    ///   6  returns to the first page of the dialog
    ///   8  calls the method `parameter` of the hot-fix module with `parameter2`
    ///   9  proposes marriage if `parameter` is 0, else asks for a divorce
    ///   10 buys the Recharge product `parameter`
    ///   11 connects to another server: `parameter` is the type of join
    /// 100 is not in the table: the dialog adds such an entry for each quest of the NPC, with the quest's id in
    /// `parameter`.
    int32_t functionListType = 0;
    std::string parameter;   // see functionListType
    std::string parameter2;  // see functionListType

    static constexpr const char* CONFIG_FILES[] = {"NpcFunction"};
    static KeyedTable<NpcFunction>& configs();
    static const NpcFunction* Find(int32_t key) { return configs().Find(key); }

    std::pair<int32_t, std::string> Identity() const { return {id, parameter}; }
};

}  // namespace config
