#pragma once

#include <vector>

#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// On the root of every base model: where things attach to it.
class GameAvatarConfig : public Component {
public:
    /// Null for a slot that this model has no place for.
    Node* AttachNode(int slot) const;
    Node* CastNode(int startPositionType) const;

    /// By slot. A node that follows the skeleton among its siblings is drawn over the body, an earlier one beneath.
    /// A node is active only while it holds a part, so an empty hand costs nothing.
    std::vector<Ref<Node>> replacementAttachNodes;
    /// By a skill's start-position type.
    std::vector<Ref<Node>> ballisticCastPosition;
    Ref<Node> ballisticHitPosition;
};

}  // namespace tyrsk
