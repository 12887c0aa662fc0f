#pragma once

#include "gameCore/world/entity/SkillEvents.h"
#include "gameCore/world/entity/behaviours/MoveBehaviours.h"
#include "gameCore/world/player/states/AbstractState.h"

namespace tyrsk {

struct NET_SIS_special_move;

/// The pause after a teleport; the player is in place already.
class PlayerTeleport : public AbstractState {
public:
    static constexpr float MAX_LAST_TIME = 0.5f;

    explicit PlayerTeleport(CPlayerEntity* host) : AbstractState(host, 50, true) {}

private:
    void OnEnter() override;
    StateCode OnUpdate(float) override { return IdleIf(passTime > MAX_LAST_TIME); }
};

/// A skill's rush to a point. It lasts until the player is there and the animation is over.
class PlayerSpecialMoveDash : public AbstractState {
public:
    /// Unless the skill gives a speed.
    static constexpr float kDurationTime = 0.5f;

    explicit PlayerSpecialMoveDash(CPlayerEntity* host) : AbstractState(host, 1000, true) {}
    /// False, with nothing changed, for an unknown skill.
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

/// Being knocked back, in the same way as any other unit.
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
