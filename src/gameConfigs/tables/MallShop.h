#pragma once

#include <cstdint>

#include "gameConfigs/Table.h"

namespace config {

/// Mall offers used for quick purchase of a missing item.
struct MallShop {
    int32_t id = 0;      // offer id sent with the purchase
    int32_t itemId = 0;  // item template sold; the first offer with the wanted template is used
    int32_t labelId = 0;
    int32_t costType = 0;  // currency type of the price
    int32_t price = 0;     // price per item

    static constexpr const char* CONFIG_FILES[] = {"MallShop"};
    static ListTable<MallShop>& configs();
};

}  // namespace config
