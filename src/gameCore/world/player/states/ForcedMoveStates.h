#pragma once

#include "gameCore/world/entity/SkillEvents.h"
#include "gameCore/world/entity/behaviours/MoveBehaviours.h"
#include "gameCore/world/player/states/AbstractState.h"

namespace tyrsk {

struct NET_SIS_special_move;

/// The pause after a teleport. The player is already at the destination.
class PlayerTeleport : public AbstractState {
public:
    static constexpr float MAX_LAST_TIME = 0.5f;

    explicit PlayerTeleport(CPlayerEntity* host) : AbstractState(host, 50, true) {}

private:
    void OnEnter() override;
    StateCode OnUpdate(float) override { return IdleIf(passTime > MAX_LAST_TIME); }
};

/// A skill that rushes the player to a point. Lasts until the player has arrived and the animation has ended.
class PlayerSpecialMoveDash : public AbstractState {
public:
    /// The duration, unless the skill gives a speed.
    static constexpr float kDurationTime = 0.5f;

    explicit PlayerSpecialMoveDash(CPlayerEntity* host) : AbstractState(host, 1000, true) {}
    /// Returns false and changes nothing for an unknown skill.
    bool Init(const NET_SIS_special_move& data);
    Vec3 Goal() const override { return targetPoint; }

private:
    void OnEnter() override;
    StateCode OnUpdate(float dt) override;
    void OnExit() override;

    bool FollowAnimation();

    const config::SkillTmpl* skillTmpl = nullptr;
    Quat targetDirection = kNoRotation;
    Vec3 startPos{};
    Vec3 targetPoint{};
    float lifeTimeReciprocal = 0;
    float playSpeed = 1;
    bool isHadPlayStateAnim = false;
    SkillEvents events;
};

/// A knock-back. BehaviourSpecialMove moves the player, as it moves all other units.
class PlayerSpecialMoveRepel : public AbstractState {
public:
    explicit PlayerSpecialMoveRepel(CPlayerEntity* host) : AbstractState(host, 1000, true) {}
    void SetData(const Vec3& pos, int32_t mt, int32_t skillTmplId);
    Vec3 Goal() const override { return specialMove.Goal(); }

private:
    void OnEnter() override;
    StateCode OnUpdate(float dt) override;

    BehaviourSpecialMove specialMove;
};

}  // namespace tyrsk
