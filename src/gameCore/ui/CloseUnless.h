#pragma once

#include <functional>

namespace tyrsk {

class GameView;
class MenuPopup;

// Closes a window or a menu when the object that it is about no longer exists, for example the building for which the
// player is choosing a worker. `isWanted` is called every frame until the window or menu closes, so call these
// functions each time it is shown.

void CloseUnless(GameView* view, std::function<bool()> isWanted);
void CloseUnless(MenuPopup* menu, std::function<bool()> isWanted);

}  // namespace tyrsk
