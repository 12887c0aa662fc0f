#pragma once

#include <functional>

namespace tyrsk {

class GameView;
class MenuPopup;

// For what is shown on behalf of something that may go, such as a picker for a building or the menu of a member. It is
// asked in each frame until the window or the menu closes: call these each time that it is shown.

void CloseUnless(GameView* view, std::function<bool()> isWanted);
void CloseUnless(MenuPopup* menu, std::function<bool()> isWanted);

}  // namespace tyrsk
