#pragma once

#include <cstdint>
#include <string>

#include "gameBase/Prelude.h"

// Functions that the windows of all kinds of trade share.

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

/// Returns 64 bits, because the total may be too large for 32 bits.
inline int64_t TotalPrice(int32_t unitPrice, int32_t count) {
    return int64_t{unitPrice} * count;
}
/// Returns the seller's income after the trade tax.
int64_t NetIncome(int64_t total);
/// Limits a price or a count to its bounds. If `least` is greater than `most`, returns `most`.
int32_t WithinBounds(int64_t number, int32_t least, int32_t most);
/// Returns the number that the player is typing, limited to its bounds, or `otherwise` while there is none. Corrects
/// the field only when the number is too high, because a low number may be incomplete.
int32_t TypedNumber(InputField& field, int32_t least, int32_t most, int32_t otherwise);
/// Disables a NumberStepper's buttons at the ends of its range.
void ShowSteps(const InputField& field, int32_t number, int32_t least, int32_t most);

/// Returns whether a stall or the market accepts the item. If not, shows a tip.
bool CheckListable(const GameItemGrid& slot);

/// For a null template, shows no name and the default icon. A negative `glow` uses the template's own glow.
void ShowGoods(Label& name, IconImage& icon, const config::ItemTmpl* tmpl, int32_t glow = -1,
               int32_t strengthenLevel = 0);
/// Returns an empty text for a count below 2.
std::string StackText(int32_t count);

}  // namespace tyrsk
