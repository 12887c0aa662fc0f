#include "gameCore/world/entity/avatar/GameAvatarConfig.h"

#include "engine/scene/Declare.h"

namespace tyrsk {
namespace {

Node* NodeAt(const std::vector<Ref<Node>>& nodes, int index) {
    return index >= 0 && index < std::ssize(nodes) ? nodes[index].Get() : nullptr;
}

}  // namespace

COMPONENT(GameAvatarConfig, Component) {
    OPTIONAL(replacementAttachNodes, ballisticCastPosition, ballisticHitPosition);
}

Node* GameAvatarConfig::AttachNode(int slot) const {
    return NodeAt(replacementAttachNodes, slot);
}

Node* GameAvatarConfig::CastNode(int startPositionType) const {
    return NodeAt(ballisticCastPosition, startPositionType);
}

}  // namespace tyrsk
