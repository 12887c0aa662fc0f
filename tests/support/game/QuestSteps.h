#pragma once

#include <string>

#include "support/game/Client.h"

namespace sandbox {
class Role;
}

namespace support {

/// Clicks an NPC who is on the screen, and waits for the dialogue.
void TalkTo(Client& player, int32_t npcId);
/// Waits for a row or a button of an open window, and presses it.
void Choose(Client& player, const std::string& text);
void ClickQuest(Client& player, const std::string& title);
/// Clicks the quest's row, and again after each journey, until the button shows; then presses that.
void FollowUntil(Client& player, const sandbox::Role& role, const std::string& title, const std::string& button);

}  // namespace support
