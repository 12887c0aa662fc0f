#include "gameCore/world/player/states/CastStates.h"

#include "gameConfigs/tables/SkillShow.h"
#include "gameConfigs/tables/SkillTmpl.h"
#include "gameCore/data/SkillIds.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/world/Milliseconds.h"
#include "gameCore/world/entity/avatar/GameAvatar.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/player/PlayerController.h"
#include "gameCore/world/player/hud/SkillPanel.h"
#include "gameCore/world/player/hud/SpellBar.h"
#include "gameProtocal/tyrsk/Combat.h"

namespace tyrsk {
namespace {

/// The `UseType` of a channelled skill that any skill button interrupts.
constexpr int32_t kInterruptibleUse = 4;

bool IsAimedAtUnit(const config::SkillTmpl& skill) {
    return skill.skillTarget == Constants::kSkillSelectTargetTypeNormal;
}

}  // namespace

void PlayerSkillState::Aim(const SkillCastParam& param, const config::SkillTmpl* skill) {
    skillTmpl = skill;
    skillParam = param;
    castMovable = skill->Moveable == 1;
}

void PlayerSkillState::Aim(const NET_SIS_skill& data, const config::SkillTmpl* skill) {
    // If the skill already runs, this changes its target, but does not restart it. Effects that were already shown are
    // not repeated.
    Aim(SkillCastParam(data.dwTarRoleID, {data.vDesPos0, data.vDesPos1, data.vDesPos2},
                       LookRotation({data.vFaceDir0, 0, data.vFaceDir1})),
        skill);
}

void PlayerSkillState::Play(int32_t castAnimation) {
    if (castAnimation < 0) {
        host->avatar->StopMoveAnim(host->IsFly());
    } else {
        host->avatar->SetAnimateActState(true, GameAvatar::ActPose(castAnimation), GameAvatar::AttackPose::Attack1);
    }
    const float playSpeed = SkillEvents::PlaySpeed(*skillTmpl, *host);
    host->avatar->SetAnimSpeed(playSpeed);
    host->PlaySkillAudio(skillTmpl);
    events.Begin(host, skillTmpl, &skillParam, playSpeed);
}

void PlayerSkillState::EndPose() const {
    host->avatar->SetAnimateActState(false, GameAvatar::ActPose::ActAttack, GameAvatar::AttackPose::Attack1);
}

// Requests and casts

void PlayerInstantSkill::Start(int32_t castAnimation) {
    host->SetDirection(IsAimedAtUnit(*skillTmpl) ? host->GetLookAtTargetUnitDirection(skillParam.targetUnitId)
                                                 : skillParam.targetDirection);
    effectDelay = SkillEvents::LongestDelay(*skillTmpl);
    Play(castAnimation);
}

PlayerStateCode PlayerInstantSkill::WaitForEnd(float dt) {
    effectDelay -= dt;
    // Without an animator, only the delay of the effects matters.
    float t = 0;
    const bool playing = host->avatar->GetPlayingState(t, GameAvatar::ActLayer) == GameAvatar::PlayingState::inState;
    return IdleIf(!playing && effectDelay <= 0);
}

void PlayerInstantSkill::OnExit() {
    host->avatar->ResetAnimSpeed();
    EndPose();
}

void PlayerCastRequest::OnEnter() {
    Start(skillTmpl->preAction);
}

PlayerStateCode PlayerCastRequest::OnUpdate(float dt) {
    events.ShowSkillEffect(passTime);
    events.ShowOneselfEffect(passTime);
    events.ShowArea(passTime, host->Rotation());
    return passTime < kAnimationStartTime ? StateCode::none : WaitForEnd(dt);
}

void PlayerCast::OnEnter() {
    Start(skillTmpl->action);
    events.ShowText();
}

PlayerStateCode PlayerCast::OnUpdate(float dt) {
    if (passTime < kAnimationStartTime) return StateCode::none;
    events.ShowSkillEffect(passTime);
    events.ShowTargetEffect();
    events.ShowOneselfEffect(passTime);
    events.ShowArea(passTime, host->Rotation());
    return WaitForEnd(dt);
}

// Channelled skills

void PlayerSpell::Init(const NET_SIS_skill& data, const config::SkillTmpl* skill) {
    Aim(data, skill);
    if (IsAimedAtUnit(*skill)) skillParam.targetDirection = host->GetLookAtTargetUnitDirection(data.dwTarRoleID);
    Highlight(skill->id);
}

void PlayerSpell::Init(const SkillCastParam& param, const config::SkillTmpl* skill) {
    Aim(param, skill);
    castMovable = skill->Moveable != 0;
    Highlight(skill->id);
}

bool PlayerSpell::IsOperationCanBeInterrupted() const {
    const auto* skillShow = config::SkillShow::Find(ShortId(skillTmpl->id));
    return skillShow && skillShow->UseType == kInterruptibleUse;
}

int32_t PlayerSpell::GetSpellSkillId() const {
    return skillTmpl->id;
}

void PlayerSpell::OnEnter() {
    host->SetDirection(skillParam.targetDirection);
    Play(skillTmpl->action);
    if (SpellBar* bar = PlayerController::CurrentSpellBar()) bar->StartShow(skillTmpl, false);
    events.ShowText();
}

PlayerStateCode PlayerSpell::OnUpdate(float) {
    if (passTime < kAnimationStartTime) return StateCode::none;
    events.ShowSkillEffect(passTime);
    events.ShowOneselfEffect(passTime);
    events.ShowArea(passTime, host->Rotation());
    const float spellLastTime = static_cast<float>(skillTmpl->PilotTime) * kSecondsPerMillisecond;
    return IdleIf(passTime >= spellLastTime);
}

void PlayerSpell::OnExit() {
    EndPose();
    if (const auto ui = GameUI::Instance()) ui->ShowOperateButton(0);
    Highlight(0);
    if (SpellBar* bar = PlayerController::CurrentSpellBar()) bar->EndShow();
    events.StopSkillOneselfEffect();
    if (skillTmpl->skillSpecificType == Constants::kSkillTypeSpecialScan) host->EndScan();
}

void PlayerSpell::Highlight(int32_t skillId) {
    if (SkillPanel* panel = SkillPanel::Current()) {
        if (highlighted != 0) panel->HighlightSpellButton(highlighted, false);
        if (skillId != 0) panel->HighlightSpellButton(skillId, true);
    }
    highlighted = skillId;
}

}  // namespace tyrsk
