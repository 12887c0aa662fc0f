#pragma once

#include <memory>

#include "gameBase/Prelude.h"

namespace tyrsk {

class GameItemGrid;

/// What the bag's buttons and the tooltip's menu both offer. Those that destroy an item ask first if it is precious.
/// Each does nothing for a null or empty slot.
namespace ItemCommands {

void Drop(const std::shared_ptr<GameItemGrid>& slot);
void Sell(const std::shared_ptr<GameItemGrid>& slot);
void Decompose(const std::shared_ptr<GameItemGrid>& slot);
/// Opens the chat in any case.
void LinkInChat(const std::shared_ptr<GameItemGrid>& slot);

}  // namespace ItemCommands
}  // namespace tyrsk
