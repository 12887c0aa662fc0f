#pragma once

#include <string>

#include "support/game/Client.h"

namespace sandbox {
class Role;
}

namespace support {

/// Clicks an NPC that is on the screen, and waits for its dialogue.
void TalkTo(Client& player, int32_t npcId);
/// Waits for a row or a button in an open window, and clicks it.
void Choose(Client& player, const std::string& text);
void ClickQuest(Client& player, const std::string& title);
/// Clicks the quest's row, and again after each journey to another map, until the button is shown. Then clicks the
/// button.
void FollowUntil(Client& player, const sandbox::Role& role, const std::string& title, const std::string& button);

}  // namespace support
