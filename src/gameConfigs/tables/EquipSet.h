#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// A set of equipment with bonuses for wearing several of its pieces.
struct EquipSet {
    int32_t id = 0;  // ItemTmpl::suitId_1 of its pieces
    int32_t suitId = 0;
    int32_t active_number_1 = 0;  // number of worn pieces that bonus 1 needs
    std::string setDescribe1;     // description of bonus 1
    int32_t active_number_2 = 0;
    std::string setDescribe2;
    int32_t active_number_3 = 0;
    std::string setDescribe3;
    int32_t active_number_4 = 0;
    std::string setDescribe4;
    int32_t active_number_5 = 0;
    std::string setDescribe5;
    int32_t active_number_6 = 0;
    std::string setDescribe6;
    int32_t maxSetNum = 0;             // number of pieces in the set
    std::vector<int32_t> suitEquipId;  // items of the set

    static constexpr const char* CONFIG_FILES[] = {"EquipSet"};
    static KeyedTable<EquipSet>& configs();
    static const EquipSet* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
