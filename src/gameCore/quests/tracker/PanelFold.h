#pragma once

#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

// The quest panel and the guide panel fold away by the animator on their node, and each remembers it in a preference.

namespace tyrsk {

bool IsPanelFolded(const Node* panel);
void SetPanelFolded(Node* panel, const char* saveKey, bool folded);
/// Takes up the stored state without animating.
void RestorePanelFold(Node* panel, const char* saveKey);

}  // namespace tyrsk
