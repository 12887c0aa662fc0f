#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

namespace tyrsk {

namespace shop {
struct GemShopItemSync;
}

/// The goods of one shop. TreasureShopRegion and PurchaseShopRegion each keep those of the shop that was opened last.
struct ShopGoods {
    using List = std::shared_ptr<std::vector<shop::GemShopItemSync>>;

    void Fill(int32_t time, const std::vector<shop::GemShopItemSync>& goods);
    /// Shows the text for `error` as a tip when it is positive, and applies the new stock in any case. Returns the
    /// changed entry, or nothing when the list does not have it.
    std::optional<shop::GemShopItemSync> ApplyTrade(int32_t error, const shop::GemShopItemSync& stock);
    /// Empties the list before releasing it, so that it is also empty for others that hold a pointer to it.
    void Clear();

    /// Null until the server has sent the goods. When the server sends new goods, Fill writes them into the same
    /// object, so that a window that holds the pointer sees them too. After Clear, Fill creates a new object.
    List list;
    int32_t refreshTime = 0;
};

}  // namespace tyrsk
