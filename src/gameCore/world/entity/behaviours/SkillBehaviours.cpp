#include "gameCore/world/entity/behaviours/SkillBehaviours.h"

#include "gameConfigs/tables/SkillTmpl.h"
#include "gameCore/world/Milliseconds.h"
#include "gameCore/world/entity/CEntity.h"
#include "gameCore/world/entity/behaviours/StateBehaviours.h"

namespace tyrsk {

void SkillBehaviour::Init(const config::SkillTmpl* skill, const SkillCastParam& param) {
    skillTmpl = skill;
    skillParam = param;
}

int32_t SkillBehaviour::GetExecuteSkillId() const {
    return skillTmpl->id;
}

bool SkillBehaviour::OnEnter() {
    const float playSpeed = SkillEvents::PlaySpeed(*skillTmpl, *actor);
    events.Begin(actor, skillTmpl, &skillParam, playSpeed);
    actor->avatar->SetAnimateActState(true, GameAvatar::ActPose(skillTmpl->action), GameAvatar::AttackPose::Attack1);
    actor->avatar->SetAnimSpeed(playSpeed);
    actor->PlaySkillAudio(skillTmpl);
    actor->TrunToSkillCastDirection(skillTmpl, skillParam);
    events.ShowText();
    return true;
}

void SkillBehaviour::OnExit() {
    EndActPose(*actor->avatar);
    actor->avatar->ResetAnimSpeed();
    events.StopSkillOneselfEffect();
}

bool BehaviourCast::OnEnter() {
    effectDelay = SkillEvents::LongestDelay(*skillTmpl);
    return SkillBehaviour::OnEnter();
}

bool BehaviourCast::OnUpdate(float dt) {
    events.ShowSkillEffect(passTime);
    events.ShowTargetEffect();
    events.ShowOneselfEffect(passTime);
    events.ShowArea(passTime, kNoRotation);
    if (passTime < kAnimationSettleTime) return false;

    effectDelay -= dt;
    return effectDelay <= 0 && HasPlayedOut(*actor->avatar, GameAvatar::ActLayer);
}

bool BehaviourSpell::OnEnter() {
    actor->SetDirection(skillParam.targetDirection);
    return SkillBehaviour::OnEnter();
}

bool BehaviourSpell::OnUpdate(float) {
    events.ShowSkillEffect(passTime);
    events.ShowOneselfEffect(passTime);
    events.ShowArea(passTime, actor->Rotation());
    return passTime >= float(skillTmpl->PilotTime) * kSecondsPerMillisecond;
}

}  // namespace tyrsk
