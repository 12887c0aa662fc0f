#pragma once

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace config {
struct MonsterTmpl;
}

namespace engine {
class Label;
}

namespace tyrsk {

/// The HUD's button for talking to the NPC that the player stands beside.
class NearNpcShow : public Component {
public:
    /// Null hides the button.
    void ShowNpc(const config::MonsterTmpl* tmpl);
    void OpenNpcView();

    /// How near an NPC must be, in world units.
    float areaRange = 1.5f;

private:
    DECLARED(NearNpcShow);

    Ref<Label> npcName;
    const config::MonsterTmpl* monsterTmpl = nullptr;
};

}  // namespace tyrsk
