#pragma once

#include "gameCore/world/entity/LogicState.h"
#include "gameCore/world/player/SkillCastParam.h"

namespace config {
struct SkillTmpl;
}

namespace tyrsk {

class CPlayerEntity;

/// Repeats one skill on the current target until the target is dead or gone. Also casts a skill that the player presses
/// during a cast.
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
    /// Returns true when the target is in range. Otherwise walks toward the target.
    bool MoveToSkillCastRange(const config::SkillTmpl* skillTmpl);

    CPlayerEntity* const host;
    const config::SkillTmpl* useSkill = nullptr;
    SkillCastParam skillCastParam;
    const config::SkillTmpl* normalAttackSkill = nullptr;
    /// Whether the normal attack is used while `useSkill` is not ready.
    bool isCanInsertNormalAttack = false;
    const config::SkillTmpl* nextUseOnceSkill = nullptr;
};

}  // namespace tyrsk
