#pragma once

#include <cstdint>

#include "gameConfigs/Table.h"

namespace config {

/// Up to seven attributes with their bonuses. If an attribute appears twice, the first bonus counts.
struct CultivateAttribute {
    int32_t id = 0;  // group id
    int32_t att_type_1 = 0;
    int32_t att_value_1 = 0;
    int32_t att_type_2 = 0;
    int32_t att_value_2 = 0;
    int32_t att_type_3 = 0;
    int32_t att_value_3 = 0;
    int32_t att_type_4 = 0;
    int32_t att_value_4 = 0;
    int32_t att_type_5 = 0;
    int32_t att_value_5 = 0;
    int32_t att_type_6 = 0;
    int32_t att_value_6 = 0;
    int32_t att_type_7 = 0;
    int32_t att_value_7 = 0;

    static constexpr const char* CONFIG_FILES[] = {"CultivateAttribute"};
    static KeyedTable<CultivateAttribute>& configs();
    static const CultivateAttribute* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
