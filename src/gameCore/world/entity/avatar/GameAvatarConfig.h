#pragma once

#include <vector>

#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// On the root of a base model: the nodes that parts are attached to.
class GameAvatarConfig : public Component {
public:
    /// Null if this model has no node for the slot.
    Node* AttachNode(int slot) const;
    Node* CastNode(int startPositionType) const;

    /// The attachment nodes by slot. Parts on a node after the skeleton's node are drawn over the body, parts on an
    /// earlier node behind it.
    std::vector<Ref<Node>> replacementAttachNodes;
    /// The start points of projectiles, by start-position type.
    std::vector<Ref<Node>> ballisticCastPosition;
    Ref<Node> ballisticHitPosition;
};

}  // namespace tyrsk
