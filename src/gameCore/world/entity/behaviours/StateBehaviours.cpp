#include "gameCore/world/entity/behaviours/StateBehaviours.h"

#include "gameCore/world/entity/CEntity.h"

namespace tyrsk {

using HurtState = GameAvatar::HurtState;

bool HasPlayedOut(const GameAvatar& avatar, GameAvatar::AnimLayer layer) {
    float normalizedTime = 0;
    avatar.GetPlayingState(normalizedTime, layer);
    return normalizedTime >= 1;
}

void EndActPose(GameAvatar& avatar) {
    avatar.SetAnimateActState(false, GameAvatar::ActPose::ActAttack, GameAvatar::AttackPose::Attack1);
}

bool BehaviourInjury::OnEnter() {
    if (actor->hp > 0) actor->avatar->SetAnimateHurtState(HurtState::Hurt);
    return true;
}

bool BehaviourInjury::OnUpdate(float) {
    return passTime >= kAnimationSettleTime && HasPlayedOut(*actor->avatar, GameAvatar::HurtLayer);
}

void BehaviourInjury::OnExit() {
    if (actor->hp > 0) actor->avatar->SetAnimateHurtState(HurtState::None);
}

void LyingBehaviour::LieDown() {
    actor->avatar->SetAnimateHurtState(pose);
    actor->DisableCollider();
    actor->HideHpBar();
}

bool LyingBehaviour::OnUpdate(float) {
    if (!actor->Dead()) return true;
    actor->avatar->StopMoveAnim(actor->IsFly());
    actor->avatar->SetAnimateHurtState(pose);
    return false;
}

void LyingBehaviour::OnExit() {
    actor->avatar->SetAnimateHurtState(HurtState::None);
    if (!actor->IsBodiless()) actor->EnableCollider();
}

bool BehaviourDead::OnEnter() {
    LieDown();
    actor->PlayDeadAudio();
    return true;
}

bool BehaviourDeath::OnEnter() {
    EndActPose(*actor->avatar);
    LieDown();
    return true;
}

BehaviourRevive* BehaviourRevive::Aquire(const Vec3& position) {
    BehaviourRevive* revive = PooledBehaviour::Aquire();
    revive->Init(position);
    return revive;
}

bool BehaviourRevive::OnEnter() {
    actor->avatar->SetAnimateMoveState(0, 0);
    actor->SetPosition(dstPos);
    return true;
}

bool BehaviourStall::OnEnter() {
    actor->avatar->SetAnimateMoveState(0, 0);
    actor->ShowStallInfo();
    return true;
}

bool BehaviourStall::OnUpdate(float) {
    return !actor->IsStalling();
}

bool BehaviourPractice::OnEnter() {
    actor->avatar->SetAnimateActState(true, GameAvatar::ActPose::ActCollection, GameAvatar::AttackPose::Attack1);
    return true;
}

void BehaviourPractice::OnExit() {
    EndActPose(*actor->avatar);
}

bool BehaviourRelax::OnEnter() {
    actor->avatar->SetAnimateMoveState(0, 0);
    return true;
}

bool BehaviourRelax::OnUpdate(float) {
    return passTime >= kAnimationSettleTime && HasPlayedOut(*actor->avatar, GameAvatar::MoveLayer);
}

bool BehaviourStun::OnEnter() {
    actor->avatar->StopMoveAnim(actor->IsFly());
    return true;
}

bool BehaviourStun::OnUpdate(float) {
    if (!(actor->dwState & Constants::ES_Dizzy)) return true;
    actor->avatar->StopMoveAnim(actor->IsFly());
    return false;
}

}  // namespace tyrsk
