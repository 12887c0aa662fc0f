/*
 * Plays the pose, sound, text and effects of a skill while an entity casts it. Init must supply
 * the skill and its parameters before OnEnter, which starts the pose. Each update then calls the
 * Show methods, which share the bits of `trigedEventFlag` so that each effect starts at most once
 * per cast, and OnExit undoes the pose and the speed. BehaviourCast lasts until its effects are
 * due and the animation has played out, while BehaviourSpell lasts for a fixed time.
 */
#include "gameCore/entity/behaviours/SkillBehaviours.h"

#include <algorithm>

#include "gameConfigs/tables/SkillTmpl.h"
#include "gameCore/entity/CEntity.h"
#include "gameCore/entity/behaviours/StateBehaviours.h"
#include "gameCore/entity/effects/GameEffectManager.h"
#include "gameCore/scene/GameScene.h"
#include "gameCore/scene/texts/GameSceneText.h"

namespace tyrsk {
namespace {

constexpr int32_t kAreaAtTargetPoint = 1;
// Below any `passTime` from 0 up, so the strict comparison in Trigger already holds at the first
// update.
constexpr float kAtOnce = -1;
constexpr float kSecondsPerMillisecond = 0.001f;

// With `isReduceCd` set, an acceleration of 0.25 gives a speed of 1.25. Otherwise the skill's own
// speed counts, and 0 or less means normal speed.
float PlaySpeed(const config::SkillTmpl& skill, const CEntity& caster) {
    if (skill.isReduceCd == 1) return caster.attackAcceleration + 1;
    return skill.actionPlaySpeed > 0 ? skill.actionPlaySpeed : 1;
}

}  // namespace

void SkillBehaviour::Init(const config::SkillTmpl* skill, const SkillCastParam& param) {
    skillTmpl = skill;
    skillParam = param;
}

int32_t SkillBehaviour::GetExecuteSkillId() const {
    return skillTmpl->id;
}

/// The play id of the own-body effect: never 0, and another for each of the pool's objects.
int32_t SkillBehaviour::objectId() const {
    // Neighbouring objects lie more than one alignment unit apart, so setting the lowest bit does
    // not make their ids equal. The address stays the same during a cast, so OnExit stops the
    // effect under the id it was started with.
    return static_cast<int32_t>(reinterpret_cast<uintptr_t>(this) / alignof(SkillBehaviour)) | 1;
}

bool SkillBehaviour::OnEnter() {
    // The object is used again for later casts, and bits left from the last one would suppress
    // their effects.
    trigedEventFlag = 0;
    playSpeed = PlaySpeed(*skillTmpl, *actor);
    actor->avatar->SetAnimateActState(true, GameAvatar::ActPose(skillTmpl->action), GameAvatar::AttackPose::Attack1);
    actor->avatar->SetAnimSpeed(playSpeed);
    actor->PlaySkillAudio(skillTmpl);
    actor->TrunToSkillCastDirection(skillTmpl, skillParam);

    if (GameSceneTextPool* texts = GameSceneTextPool::Instance(); texts && !skillTmpl->skillTest.empty()) {
        const Vec2 point = actor->GetScreenPosition(CEntity::expPositionOffset);
        texts->ShowSkillText(point.x, point.y, skillTmpl->skillTest);
    }
    return true;
}

void SkillBehaviour::OnExit() {
    EndActPose(*actor->avatar);
    actor->avatar->ResetAnimSpeed();
    if (trigedEventFlag & kTrigedSkillEventShowOneselfEffect) {
        GameEffectManager::Instance().StopBindActorEffect(objectId());
    }
}

// Returns true once per event, when its delay has passed. The comparison is strict: with a delay
// of 0, nothing starts while `passTime` is still 0. An empty effect name leaves the bit unset.
bool SkillBehaviour::Trigger(SkillEvent event, const std::string& effect, float delay) {
    if ((trigedEventFlag & event) || effect.empty() || passTime <= delay) return false;
    trigedEventFlag |= event;
    return true;
}

CEntity* SkillBehaviour::Target() const {
    return actor->Scene ? actor->Scene->GetUnit(skillParam.targetUnitId) : nullptr;
}

void SkillBehaviour::ShowSkillEffect() {
    if (!Trigger(kTrigedSkillEventShowEffect, skillTmpl->skillEffect, skillTmpl->skillEffectDelay)) return;
    const CEntity* target = skillTmpl->skillTarget == kTargetUnit ? Target() : nullptr;
    // A unit target that is gone gets no effect. The bit is already set by then, so later updates
    // do not try again.
    if (!target && skillTmpl->skillTarget != kTargetPoint) return;
    GameEffectManager::Instance().PlayLocation(skillTmpl->skillEffect,
                                               target ? target->Position() : skillParam.targetPoint, EffectRotation(),
                                               CEntity::kEffectSeconds);
}

void SkillBehaviour::ShowTargetEffect() {
    if (!Trigger(KTrigedSkillEventBindTargetShowEffect, skillTmpl->targetShowEffect, kAtOnce)) return;
    if (CEntity* target = Target()) target->PlayBriefEffect(skillTmpl->targetShowEffect);
}

void SkillBehaviour::ShowOneselfEffect() {
    if (!Trigger(kTrigedSkillEventShowOneselfEffect, skillTmpl->oneselfEffect, skillTmpl->oneselfEffectDelay)) return;
    GameEffectManager::Instance().PlayInActor(objectId(), skillTmpl->oneselfEffect, actor, playSpeed,
                                              CEntity::kEffectSeconds);
}

// `rotation` counts only for an area at the caster. An area at the target point follows the cast
// direction.
void SkillBehaviour::ShowArea(const Quat& rotation) {
    if (!Trigger(kTrigedSkillEventShowArea, skillTmpl->areaShowObjectId, skillTmpl->areaShowDelay)) return;
    const bool atTarget = skillTmpl->areaShowType == kAreaAtTargetPoint;
    GameEffectManager::Instance().PlayLocation(skillTmpl->areaShowObjectId,
                                               atTarget ? skillParam.targetPoint : actor->Position(),
                                               atTarget ? EffectRotation() : rotation, skillTmpl->areaShowDuration);
}

Quat SkillBehaviour::EffectRotation() const {
    return skillParam.targetDirection == SkillCastParam::kNoDirection ? kNoRotation : skillParam.targetDirection;
}

bool BehaviourCast::OnEnter() {
    // The longest delay decides: with 0.2, 0.5 and 0, the cast waits for 0.5, so that it does not
    // end before its last effect is due.
    effectDelay = std::max({skillTmpl->skillEffectDelay, skillTmpl->oneselfEffectDelay, skillTmpl->areaShowDelay});
    return SkillBehaviour::OnEnter();
}

bool BehaviourCast::OnUpdate(float dt) {
    ShowSkillEffect();
    ShowTargetEffect();
    ShowOneselfEffect();
    ShowArea(kNoRotation);
    if (passTime < kAnimationSettleTime) return false;

    // The countdown starts only after the settle time, so the wait is about that time plus the
    // longest delay. Both this and the end of the animation are required.
    effectDelay -= dt;
    return effectDelay <= 0 && HasPlayedOut(*actor->avatar, GameAvatar::ActLayer);
}

bool BehaviourSpell::OnEnter() {
    actor->SetDirection(skillParam.targetDirection);
    return SkillBehaviour::OnEnter();
}

bool BehaviourSpell::OnUpdate(float) {
    ShowSkillEffect();
    ShowOneselfEffect();
    ShowArea(actor->Rotation());
    // PilotTime is in milliseconds, so 1500 ends the spell after 1.5 seconds, whether or not the
    // animation has finished.
    return passTime >= float(skillTmpl->PilotTime) * kSecondsPerMillisecond;
}

}  // namespace tyrsk
