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

/// Lets the window hear its keys, for as long as it is shown and no other lies above it.
void GiveKeysTo(Node* window);
/// For a window that is still shown while it closes.
void ReturnKeys(Node* window);

}  // namespace tyrsk
