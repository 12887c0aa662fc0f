#include "gameCore/world/entity/SkillEvents.h"

#include <algorithm>

#include "gameConfigs/tables/SkillTmpl.h"
#include "gameCore/world/entity/CEntity.h"
#include "gameCore/world/entity/effects/GameEffectManager.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameCore/world/scene/texts/GameSceneText.h"

namespace tyrsk {
namespace {

constexpr int32_t kAreaAtTargetPoint = 1;
constexpr float kSlowestAttackSpeed = 0.1f;

}  // namespace

float SkillEvents::LongestDelay(const config::SkillTmpl& skill) {
    return std::max({skill.skillEffectDelay, skill.oneselfEffectDelay, skill.areaShowDelay});
}

float SkillEvents::AttackSpeed(const CEntity& caster) {
    return std::max(caster.attackAcceleration + 1, kSlowestAttackSpeed);
}

float SkillEvents::PlaySpeed(const config::SkillTmpl& skill, const CEntity& caster) {
    if (skill.isReduceCd == 1) return AttackSpeed(caster);
    return skill.actionPlaySpeed > 0 ? skill.actionPlaySpeed : 1;
}

void SkillEvents::Begin(CEntity* unit, const config::SkillTmpl* tmpl, const SkillCastParam* param, float speed) {
    caster = unit;
    skill = tmpl;
    aim = param;
    playSpeed = speed;
    trigedEventFlag = 0;
}

void SkillEvents::ShowText() const {
    GameSceneTextPool* const texts = GameSceneTextPool::Instance();
    if (!texts || caster->IsHidden() || skill->skillTest.empty()) return;
    const Vec2 point = caster->GetScreenPosition(CEntity::expPositionOffset);
    texts->ShowSkillText(point.x, point.y, skill->skillTest);
}

void SkillEvents::ShowSkillEffect(float time) {
    if (!Trigger(kTrigedSkillEventShowEffect, !skill->skillEffect.empty() && time > skill->skillEffectDelay)) return;
    const CEntity* target = skill->skillTarget == Constants::kSkillSelectTargetTypeNormal ? Target() : nullptr;
    if (!target && skill->skillTarget != Constants::kSkillSelectTargetTypePosition) return;
    GameEffectManager::Instance().PlayLocation(skill->skillEffect, target ? target->Position() : aim->targetPoint,
                                               EffectRotation(), CEntity::kEffectSeconds);
}

void SkillEvents::ShowTargetEffect() {
    if (!Trigger(KTrigedSkillEventBindTargetShowEffect, !skill->targetShowEffect.empty())) return;
    if (CEntity* target = Target()) target->PlayBriefEffect(skill->targetShowEffect);
}

void SkillEvents::ShowOneselfEffect(float time) {
    const bool due = skill->oneselfEffect.size() >= shortestEffect && time > skill->oneselfEffectDelay;
    if (!Trigger(kTrigedSkillEventShowOneselfEffect, due)) return;
    GameEffectManager::Instance().PlayInActor(objectId(), skill->oneselfEffect, caster, playSpeed,
                                              CEntity::kEffectSeconds);
}

void SkillEvents::ShowArea(float time, const Quat& rotation) {
    const bool due = skill->areaShowObjectId.size() >= shortestEffect && time > skill->areaShowDelay;
    if (!Trigger(kTrigedSkillEventShowArea, due)) return;
    const bool atTarget = skill->areaShowType == kAreaAtTargetPoint;
    GameEffectManager::Instance().PlayLocation(skill->areaShowObjectId,
                                               atTarget ? aim->targetPoint : caster->Position(),
                                               atTarget ? EffectRotation() : rotation, skill->areaShowDuration);
}

void SkillEvents::StopSkillOneselfEffect() const {
    if (trigedEventFlag & kTrigedSkillEventShowOneselfEffect) {
        GameEffectManager::Instance().StopBindActorEffect(objectId());
    }
}

bool SkillEvents::Trigger(SkillEvent event, bool due) {
    if (!due || (trigedEventFlag & event)) return false;
    trigedEventFlag |= event;
    return true;
}

CEntity* SkillEvents::Target() const {
    return caster->Scene ? caster->Scene->GetUnit(aim->targetUnitId) : nullptr;
}

Quat SkillEvents::EffectRotation() const {
    return aim->targetDirection == SkillCastParam::kNoDirection ? kNoRotation : aim->targetDirection;
}

/// Returns the play id of the effect on the caster's body, which is computed from this object's address. Never 0.
int32_t SkillEvents::objectId() const {
    return static_cast<int32_t>(reinterpret_cast<uintptr_t>(this) / alignof(SkillEvents)) | 1;
}

}  // namespace tyrsk
