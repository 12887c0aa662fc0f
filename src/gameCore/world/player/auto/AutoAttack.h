#pragma once

#include "gameCore/world/entity/LogicState.h"
#include "gameCore/world/player/SkillCastParam.h"

namespace config {
struct SkillTmpl;
}

namespace tyrsk {

class CPlayerEntity;

/// Repeats one skill on the current target until that is dead or gone, and fits in the skills pressed meanwhile.
class AutoAttack : public LogicState {
public:
    explicit AutoAttack(CPlayerEntity* host) : host(host) {}
    /// `skillTmpl` is not null.
    void Init(const config::SkillTmpl* skillTmpl);

    void OnEnter() override {}
    LogicStateUpdateFlag OnUpdate(bool isLockState) override;
    void OnExit() override;

private:
    void CollectPress();
    void CastOnce();
    void CastAgain();
    bool Prepare(const config::SkillTmpl* skillTmpl);
    /// True when the target is in range; otherwise walks towards it.
    bool MoveToSkillCastRange(const config::SkillTmpl* skillTmpl);

    CPlayerEntity* const host;
    const config::SkillTmpl* useSkill = nullptr;
    SkillCastParam skillCastParam;
    const config::SkillTmpl* normalAttackSkill = nullptr;
    /// The normal attack fills the pauses of `useSkill`.
    bool isCanInsertNormalAttack = false;
    const config::SkillTmpl* nextUseOnceSkill = nullptr;
};

}  // namespace tyrsk
