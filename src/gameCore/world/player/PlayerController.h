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

class PlayerMoveJoyStick;
class SkillPanel;
class SpellBar;

/// Connects the HUD with the controlled unit: reads the joystick, and keeps a cast from the skill bar until the unit
/// can start it.
class PlayerController : public Component {
public:
    /// The controller of the HUD. Null without a HUD.
    static PlayerController* Current();
    /// Null without a HUD, or if it has no spell bar.
    static SpellBar* CurrentSpellBar();
    /// Whether the player pushes the joystick in any direction. False without a HUD.
    static bool IsJoystickHeld();
    /// Whether the player is typing into a text field.
    static bool IsTyping();

    bool IsControlMoving() const;
    /// Both set `jog` to true while the player pushes the joystick, otherwise to false.
    Vec2 GetControlMoveDirection(bool& jog) const;
    CDirection GetControlMoveDirection2D(bool& jog) const;

    /// Replaces the waiting cast.
    void SetCastSkill(const config::SkillTmpl* st, const SkillCastParam& param);
    /// Returns the waiting cast and clears it. Without one, returns false and sets null and an empty parameter.
    bool GetCastSkill(const config::SkillTmpl*& st, SkillCastParam& param);
    /// Clears the waiting cast.
    static void ForgetCastSkill();

    // Each of these may be empty.
    Ref<Joystick> moveJoyStick;
    /// The area around the joystick. Only touch screens have it, because it keeps clicks from the ground.
    Ref<PlayerMoveJoyStick> touchArea;
    Ref<SkillPanel> skillsPanel;
    Ref<SpellBar> spellBar;

private:
    void OnStart() override;
    void OnLateUpdate() override;

    const config::SkillTmpl* castSkill = nullptr;
    SkillCastParam castSkillParam;
};

}  // namespace tyrsk
