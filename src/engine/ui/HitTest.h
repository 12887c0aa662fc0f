#pragma once

#include <vector>

#include "engine/scene/Math.h"

namespace engine {

class Node;

// A node with graphics that are hit targets is hit where one of them covers the point. A node without them is hit
// anywhere in its box if it handles the pointer. Masks and groups can hide a whole subtree from the pointer.

/// Returns the topmost interface node that is hit at a screen point, or null.
Node* HitTest(Vec2 screenPoint);
/// Replaces `hits` with every interface node that is hit at a screen point, the topmost first.
void HitTestAll(Vec2 screenPoint, std::vector<Node*>& hits);
/// Whether `upper` is drawn after `lower`, and so covers it where they overlap.
bool LiesAbove(const Node* upper, const Node* lower);

}  // namespace engine
