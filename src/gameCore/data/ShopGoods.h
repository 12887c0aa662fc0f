#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

namespace tyrsk {

namespace shop {
struct GemShopItemSync;
}

/// The goods of the shop that was opened last: what the treasure shop and the purchase shop have in common.
struct ShopGoods {
    using List = std::shared_ptr<std::vector<shop::GemShopItemSync>>;

    void Fill(int32_t time, const std::vector<shop::GemShopItemSync>& goods);
    /// Shows the tip of an error and, error or not, takes the new stock. Gives the entry that it changed.
    std::optional<shop::GemShopItemSync> ApplyTrade(int32_t error, const shop::GemShopItemSync& stock);
    /// Empties the list for its other holders too.
    void Clear();

    /// Null until it has arrived; later ones refill the same object.
    List list;
    int32_t refreshTime = 0;
};

}  // namespace tyrsk
