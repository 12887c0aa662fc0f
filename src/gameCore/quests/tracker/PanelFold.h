#pragma once

#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

// Fold the quest panel and the guide panel through the animator on their node, and save the state as a preference.

namespace tyrsk {

bool IsPanelFolded(const Node* panel);
void SetPanelFolded(Node* panel, const char* saveKey, bool folded);
/// Applies the stored state without animation.
void RestorePanelFold(Node* panel, const char* saveKey);

}  // namespace tyrsk
