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

/// The HUD's button for talking to the NPC next to the player.
class NearNpcShow : public Component {
public:
    /// Null hides the button.
    void ShowNpc(const config::MonsterTmpl* tmpl);
    void OpenNpcView();

    /// The distance within which an NPC is near, in world units.
    float areaRange = 1.5f;

private:
    DECLARED(NearNpcShow);

    Ref<Label> npcName;
    const config::MonsterTmpl* monsterTmpl = nullptr;
};

}  // namespace tyrsk
