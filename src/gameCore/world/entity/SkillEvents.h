#pragma once

#include <cstddef>
#include <cstdint>

#include "gameCore/world/player/SkillCastParam.h"

namespace config {
struct SkillTmpl;
}

namespace tyrsk {

class CEntity;

/// Shows one use of a skill: its text, and each of its effects once, after the effect's delay.
class SkillEvents {
public:
    /// The effects `oneselfEffect` and `areaShowObjectId` are only shown if their effect strings have at least
    /// `shortestEffect` characters.
    explicit SkillEvents(size_t shortestEffect = 1) : shortestEffect(shortestEffect) {}

    /// The longest delay of the skill's effects.
    static float LongestDelay(const config::SkillTmpl& skill);
    /// Returns 1 plus the attack acceleration, but always more than 0, so that casts and cooldowns end.
    static float AttackSpeed(const CEntity& caster);
    static float PlaySpeed(const config::SkillTmpl& skill, const CEntity& caster);

    /// Prepares the events of a new use. `param` must exist until the use ends.
    void Begin(CEntity* unit, const config::SkillTmpl* tmpl, const SkillCastParam* param, float speed);
    void ShowText() const;

    // Each of these shows its effect only once. An effect with a delay appears after that delay.
    void ShowSkillEffect(float time);
    void ShowTargetEffect();
    void ShowOneselfEffect(float time);
    /// `rotation` is used for an area around the caster. An area at the target point uses the direction of the cast.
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
