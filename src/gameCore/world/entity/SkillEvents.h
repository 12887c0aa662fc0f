#pragma once

#include <cstddef>
#include <cstdint>

#include "gameCore/world/player/SkillCastParam.h"

namespace config {
struct SkillTmpl;
}

namespace tyrsk {

class CEntity;

/// What one use of a skill shows, on any unit: its text, and the effects that each fire once after their delay.
class SkillEvents {
public:
    /// An effect string of the caster's body or of the area that is shorter than `shortestEffect` counts as none.
    explicit SkillEvents(size_t shortestEffect = 1) : shortestEffect(shortestEffect) {}

    /// The longest delay of the skill's effects.
    static float LongestDelay(const config::SkillTmpl& skill);
    /// 1 plus the attack acceleration, kept above 0 so that casts and cooldowns end.
    static float AttackSpeed(const CEntity& caster);
    static float PlaySpeed(const config::SkillTmpl& skill, const CEntity& caster);

    /// Makes every event due again. `param` must outlive the use.
    void Begin(CEntity* unit, const config::SkillTmpl* tmpl, const SkillCastParam* param, float speed);
    void ShowText() const;

    // Each of these fires its event if that is due at `time`.
    void ShowSkillEffect(float time);
    void ShowTargetEffect();
    void ShowOneselfEffect(float time);
    /// `rotation` is for an area that lies around the caster itself.
    void ShowArea(float time, const Quat& rotation);

    void StopSkillOneselfEffect() const;

private:
    enum SkillEvent : uint32_t {
        kTrigedSkillEventShowEffect = 1,
        kTrigedSkillEventShowOneselfEffect = 2,
        kTrigedSkillEventShowArea = 8,
        KTrigedSkillEventBindTargetShowEffect = 16,
    };

    bool Trigger(SkillEvent event, bool due);
    CEntity* Target() const;
    Quat EffectRotation() const;
    int32_t objectId() const;

    const size_t shortestEffect;
    CEntity* caster = nullptr;
    const config::SkillTmpl* skill = nullptr;
    const SkillCastParam* aim = nullptr;
    float playSpeed = 1;
    uint32_t trigedEventFlag = 0;
};

}  // namespace tyrsk
