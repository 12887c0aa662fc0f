#pragma once

#include <cstdint>
#include <string>

#include "gameBase/Prelude.h"

// What the windows of all kinds of trade have in common.

namespace config {
struct ItemTmpl;
}

namespace engine {
class InputField;
class Label;
}  // namespace engine

namespace tyrsk {

class GameItemGrid;
class IconImage;

/// A price times a count does not fit 32 bits.
inline int64_t TotalPrice(int32_t unitPrice, int32_t count) {
    return int64_t{unitPrice} * count;
}
/// What the seller is left with after the trade tax.
int64_t NetIncome(int64_t total);
/// A price or a count within its bounds; the upper one wins.
int32_t WithinBounds(int64_t number, int32_t least, int32_t most);
/// The same for the number that is being typed, or for `otherwise` while there is none. The field itself is put right
/// only where it is too high: anything lower may be the beginning of a number, until the typing ends.
int32_t TypedNumber(InputField& field, int32_t least, int32_t most, int32_t otherwise);
/// Greys a NumberStepper's buttons at the ends of its range.
void ShowSteps(const InputField& field, int32_t number, int32_t least, int32_t most);

/// Whether a stall or the market takes the item. If not, a tip says so.
bool CheckListable(const GameItemGrid& slot);

/// Both are blank for a null template. A negative `glow` stands for the template's own.
void ShowGoods(Label& name, IconImage& icon, const config::ItemTmpl* tmpl, int32_t glow = -1,
               int32_t strengthenLevel = 0);
/// Empty below 2.
std::string StackText(int32_t count);

}  // namespace tyrsk
