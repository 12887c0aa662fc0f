#pragma once

#include <cstdint>

#include "gameConfigs/Table.h"

namespace config {

/// An offer of the mall for an item that the player needs now.
struct MallShop {
    int32_t id = 0;      // id of the offer
    int32_t itemId = 0;  // item; if there are several offers for it, the first is used
    int32_t labelId = 0;
    int32_t costType = 0;  // currency (ECCT_ code)
    int32_t price = 0;     // price of one item

    static constexpr const char* CONFIG_FILES[] = {"MallShop"};
    static ListTable<MallShop>& configs();
};

}  // namespace config
