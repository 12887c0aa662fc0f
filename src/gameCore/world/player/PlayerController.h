#pragma once

#include "engine/scene/Component.h"
#include "gameCore/world/entity/CDirection.h"
#include "gameCore/world/player/SkillCastParam.h"

namespace config {
struct SkillTmpl;
}

namespace engine {
class Joystick;
}

namespace tyrsk {

class SkillPanel;
class SpellBar;

/// Where the HUD meets the controlled player: it reads the stick, and keeps the cast that the skill bar asks for until
/// the player can take it.
class PlayerController : public Component {
public:
    /// GameUI's; null outside the game.
    static PlayerController* Current();
    /// Null too when the layout has none.
    static SpellBar* CurrentSpellBar();
    /// IsControlMoving of the current one; false without it.
    static bool IsSteering();
    /// Whether a text field has the keyboard.
    static bool IsTyping();

    bool IsControlMoving() const;
    /// `jog` is whether the stick is held.
    Vec2 GetControlMoveDirection(bool& jog) const;
    CDirection GetControlMoveDirection2D(bool& jog) const;

    /// Replaces the cast that waits.
    void SetCastSkill(const config::SkillTmpl* st, const SkillCastParam& param);
    /// Hands over the cast that waits; false, with null and an empty parameter, when there is none.
    bool GetCastSkill(const config::SkillTmpl*& st, SkillCastParam& param);
    /// Drops the cast that waits in the current one.
    static void ForgetCastSkill();

    // Each may be empty.
    Ref<Joystick> moveJoyStick;
    Ref<SkillPanel> skillsPanel;
    Ref<SpellBar> spellBar;

private:
    void OnLateUpdate() override;

    const config::SkillTmpl* castSkill = nullptr;
    SkillCastParam castSkillParam;
};

}  // namespace tyrsk
