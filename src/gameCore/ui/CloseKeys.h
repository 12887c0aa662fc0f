#pragma once

#include <functional>

#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Lets Escape close a window, once it has been given the keys. The right button also walks, so it should not close
/// what opens by itself.
void AddEscapeKey(Node* window, const std::function<void()>& close);
/// Escape and the right button.
void AddCloseKeys(Node* window, const std::function<void()>& close);

/// The window that got the keys last has them while it is shown; then they go back to the one before.
void GiveKeysTo(Node* window);
/// For a window that is still shown while it closes.
void ReturnKeys(Node* window);

}  // namespace tyrsk
