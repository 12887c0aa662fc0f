#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Math.h"
#include "gameBase/Prelude.h"

namespace engine {
class SpriteRenderer;
}

namespace tyrsk {

class CEntity;

/// The coloured ring under the player's target. Also draws the target's name in front of the names of other units.
class TargetSelectShow : public Component {
public:
    /// Created on first use and kept across maps. Null when its layout is missing.
    static TargetSelectShow* Instance();

    /// Null hides the ring.
    void Select(CEntity* a);
    /// Call it when the state of the target changes, because the colour does not change automatically.
    void RefreshColor();
    /// Stays true after the target has left the map, until the next Select.
    bool HasTarget() const { return selected; }

    Color EnemyColor{1, 0, 0, 1};
    Color NeutralColor{1, 0.78f, 0, 1};
    Color FriendColor{0, 1, 0, 1};
    Color DeadColor{0.3f, 0.3f, 0.3f, 1};
    Ref<SpriteRenderer> ring;

private:
    void OnLateUpdate() override;

    Ref<CEntity> showActor;
    bool selected = false;
};

}  // namespace tyrsk
