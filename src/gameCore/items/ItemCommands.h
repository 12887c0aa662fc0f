#pragma once

#include <memory>

#include "gameBase/Prelude.h"

namespace tyrsk {

class GameItemGrid;

/// Actions of the bag's buttons and of the tooltip's menu. Drop, Sell and Decompose may first ask for confirmation.
/// They do nothing for a null or empty slot.
namespace ItemCommands {

void Drop(const std::shared_ptr<GameItemGrid>& slot);
void Sell(const std::shared_ptr<GameItemGrid>& slot);
void Decompose(const std::shared_ptr<GameItemGrid>& slot);
/// Opens the chat even for an empty slot.
void LinkInChat(const std::shared_ptr<GameItemGrid>& slot);

}  // namespace ItemCommands
}  // namespace tyrsk
