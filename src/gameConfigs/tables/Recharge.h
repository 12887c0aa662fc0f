#pragma once

#include <cstdint>
#include <string>

#include "gameConfigs/Table.h"

namespace config {

/// A product that the player can buy with real money.
struct Recharge {
    std::string productId;  // id of the product in the platform's shop
    std::string goodsName;
    int32_t goodsPrice = 0;

    static constexpr const char* CONFIG_FILES[] = {"Recharge"};
    static TextKeyedTable<Recharge>& configs();
    static const Recharge* Find(const std::string& key) { return configs().Find(key); }
};

}  // namespace config
