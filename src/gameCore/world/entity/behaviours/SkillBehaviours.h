#pragma once

#include <cstdint>

#include "gameCore/world/entity/AbstractBehaviour.h"
#include "gameCore/world/entity/SkillEvents.h"

namespace config {
struct SkillTmpl;
}

namespace tyrsk {

/// The common part of casts and channelled skills: the pose, the sound, the text, and the effects, each shown once
/// after its delay.
class SkillBehaviour : public AbstractBehaviour {
public:
    // Values of a skill's `skillTarget`.
    static constexpr int32_t kTargetUnit = 0;
    static constexpr int32_t kTargetPoint = 2;

    /// `skill` is not null.
    void Init(const config::SkillTmpl* skill, const SkillCastParam& param);
    int32_t GetExecuteSkillId() const;

protected:
    explicit SkillBehaviour(Kind kind = kNone) : AbstractBehaviour(kind) {}

    bool OnEnter() override;
    void OnExit() override;

    const config::SkillTmpl* skillTmpl = nullptr;
    SkillCastParam skillParam;
    SkillEvents events;
};

/// Lasts until its animation has ended and its last effect has started.
class BehaviourCast : public PooledBehaviour<BehaviourCast, SkillBehaviour> {
public:
    BehaviourCast() : PooledBehaviour(kCast) {}

private:
    bool OnEnter() override;
    bool OnUpdate(float dt) override;

    float effectDelay = 0;
};

/// A channelled skill. Unless it is interrupted, it lasts for the skill's PilotTime.
class BehaviourSpell : public PooledBehaviour<BehaviourSpell, SkillBehaviour> {
    bool OnEnter() override;
    bool OnUpdate(float dt) override;
};

}  // namespace tyrsk
