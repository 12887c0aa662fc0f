#pragma once

#include <functional>

namespace tyrsk {

class GameView;
class MenuPopup;

// Closes a window or a menu when its subject no longer exists, such as the building that a picker is for. `isWanted` is
// called every frame until the window or menu closes, so call these functions each time it is shown.

void CloseUnless(GameView* view, std::function<bool()> isWanted);
void CloseUnless(MenuPopup* menu, std::function<bool()> isWanted);

}  // namespace tyrsk
