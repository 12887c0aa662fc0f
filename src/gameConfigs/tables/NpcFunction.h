#pragma once

#include <cstdint>
#include <string>

#include "gameConfigs/Table.h"

namespace config {

/// One entry of an NPC dialog's function list.
struct NpcFunction {
    int32_t id = 0;                // function id (listed by MonsterTmpl.functionList)
    int32_t needLv = 0;            // entry shown only from this role level on
    int32_t needProfessional = 0;  // not 0: entry shown only to this profession
    std::string describe;          // entry text
    /// What a click does: 1 open the view named by parameter (a view name, or a view name, ":" and an argument); 2
    /// teleport to the posthouse parameter; 3 repair with type parameter and part parameter2 ("修理类型参数错误!" or
    /// "修理部位参数错误!" when not numbers); 4 open the equipment upgrade of the hot-fix module; 5 show a sub-dialog
    /// with text parameter2 and the function ids listed in parameter; 6 return to the NPC's own dialog; 8 call the hot-
    /// fix module's main method named parameter with parameter2; 9 marriage (parameter 0: send a proposal;
    /// otherwise ask for confirmation, refused with "E_Marry_5" without a spouse); 10 buy the Recharge product
    /// parameter through the platform; 11 go to the cross-server map parameter, parameter2; 100 is not stored in
    /// the table: the dialog adds one such entry per quest of the NPC with the quest id in parameter.
    int32_t functionListType = 0;
    std::string parameter;   // first parameter, by functionListType
    std::string parameter2;  // second parameter, by functionListType

    static constexpr const char* CONFIG_FILES[] = {"NpcFunction"};
    static KeyedTable<NpcFunction>& configs();
    static const NpcFunction* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
