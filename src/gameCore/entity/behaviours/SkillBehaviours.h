#pragma once

#include <cstdint>
#include <string>

#include "gameCore/entity/AbstractBehaviour.h"
#include "gameCore/player/SkillCastParam.h"

namespace config {
struct SkillTmpl;
}

namespace tyrsk {

/// What casts and channels share: the pose, the sound, the text, and the effects that each fire once after their delay.
class SkillBehaviour : public AbstractBehaviour {
public:
    // Values of a skill's `skillTarget`.
    static constexpr int32_t kTargetUnit = 0;
    static constexpr int32_t kTargetPoint = 2;

    /// `skill` is not null.
    void Init(const config::SkillTmpl* skill, const SkillCastParam& param);
    int32_t GetExecuteSkillId() const;

protected:
    enum SkillEvent : uint32_t {
        kTrigedSkillEventShowEffect = 1,
        kTrigedSkillEventShowOneselfEffect = 2,
        kTrigedSkillEventShowArea = 8,
        KTrigedSkillEventBindTargetShowEffect = 16,
    };

    explicit SkillBehaviour(Kind kind = kNone) : AbstractBehaviour(kind) {}

    bool OnEnter() override;
    void OnExit() override;

    // Each of these fires its event if that is due.
    void ShowSkillEffect();
    void ShowTargetEffect();
    void ShowOneselfEffect();
    /// `rotation` is for an area that lies around the unit itself.
    void ShowArea(const Quat& rotation);

    const config::SkillTmpl* skillTmpl = nullptr;
    SkillCastParam skillParam;

private:
    bool Trigger(SkillEvent event, const std::string& effect, float delay);
    CEntity* Target() const;
    Quat EffectRotation() const;
    int32_t objectId() const;

    float playSpeed = 1;
    uint32_t trigedEventFlag = 0;
};

/// Lasts until its animation has played and its last effect has fired.
class BehaviourCast : public PooledBehaviour<BehaviourCast, SkillBehaviour> {
public:
    BehaviourCast() : PooledBehaviour(kCast) {}

private:
    bool OnEnter() override;
    bool OnUpdate(float dt) override;

    float effectDelay = 0;
};

/// A channelled skill, which lasts for its PilotTime.
class BehaviourSpell : public PooledBehaviour<BehaviourSpell, SkillBehaviour> {
    bool OnEnter() override;
    bool OnUpdate(float dt) override;
};

}  // namespace tyrsk
