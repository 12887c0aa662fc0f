#pragma once

#include <cstdint>
#include <string>

#include "gameBase/Prelude.h"

// What the windows of all kinds of trade have in common.

namespace config {
struct ItemTmpl;
}

namespace engine {
class Label;
}

namespace tyrsk {

class GameItemGrid;
class IconImage;

/// A price times a count does not fit 32 bits.
inline int64_t TotalPrice(int32_t unitPrice, int32_t count) {
    return int64_t{unitPrice} * count;
}
/// What the seller is left with after the trade tax.
int64_t NetIncome(int64_t total);
/// The price within an item's or a pet's bounds; the upper one wins.
int32_t BoundPrice(int64_t price, int32_t least, int32_t most);

/// Whether a stall or the market takes the item. If not, a tip says so.
bool CheckListable(const GameItemGrid& slot);

/// Both are blank for a null template. A negative `glow` stands for the template's own.
void ShowGoods(Label& name, IconImage& icon, const config::ItemTmpl* tmpl, int32_t glow = -1,
               int32_t strengthenLevel = 0);
/// Empty below 2.
std::string StackText(int32_t count);

}  // namespace tyrsk
