#pragma once

#include <functional>

#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Makes Escape close the window. This works after GiveKeysTo has been called. Use it for a window that opens by
/// itself: the right mouse button also walks, so it must not close the window by accident.
void AddEscapeKey(Node* window, const std::function<void()>& close);
/// Makes Escape and the right mouse button close the window. This works after GiveKeysTo has been called.
void AddCloseKeys(Node* window, const std::function<void()>& close);

/// Makes the window's shortcuts work while it is the top shown window.
void GiveKeysTo(Node* window);
/// Disables the window's shortcuts. Needed only for a window that is still visible while it closes.
void ReturnKeys(Node* window);

}  // namespace tyrsk
