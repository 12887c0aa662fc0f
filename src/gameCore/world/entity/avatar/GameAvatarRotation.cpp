#include "engine/scene/Declare.h"
#include "engine/ui/PointerEvents.h"
#include "gameCore/world/entity/avatar/GameAvatar.h"

namespace tyrsk {

/// A component for the box in front of a previewed avatar. Dragging sideways over this box turns the avatar by one
/// degree per pixel.
class GameAvatarRotation : public Component, public DragHandler {
public:
    void OnDrag(const PointerEvent& event) override {
        if (!avatar) return;
        Node* node = avatar->GetNode();
        node->SetLocalRotation(node->LocalRotation() * Euler(0, -event.delta.x, 0));
    }

    Ref<GameAvatar> avatar;
};

COMPONENT(GameAvatarRotation, Component) {
    FIELD(avatar);
}

}  // namespace tyrsk
