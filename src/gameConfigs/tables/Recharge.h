#pragma once

#include <cstdint>
#include <string>

#include "gameConfigs/Table.h"

namespace config {

/// Purchasable products handed to the platform's payment call.
struct Recharge {
    std::string productId;   // product id (the key) passed to the platform payment
    std::string goodsName;   // product name passed to the platform payment
    int32_t goodsPrice = 0;  // price passed to the platform payment

    static constexpr const char* CONFIG_FILES[] = {"Recharge"};
    static TextKeyedTable<Recharge>& configs();
    static const Recharge* Find(const std::string& key) { return configs().Find(key); }
};

}  // namespace config
