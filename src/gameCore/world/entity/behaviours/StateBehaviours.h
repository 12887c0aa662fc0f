#pragma once

#include "engine/scene/Math.h"
#include "gameCore/world/entity/AbstractBehaviour.h"
#include "gameCore/world/entity/avatar/GameAvatar.h"

namespace tyrsk {

/// For this many seconds after an animation starts, its layer may still report the end of the previous animation.
inline constexpr float kAnimationSettleTime = 0.3f;

bool HasPlayedOut(const GameAvatar& avatar, GameAvatar::AnimLayer layer);
void EndActPose(GameAvatar& avatar);

/// Plays the hurt animation as a child of the main behaviour.
class BehaviourInjury : public PooledBehaviour<BehaviourInjury> {
public:
    BehaviourInjury() : PooledBehaviour(kInjury) {}

private:
    bool OnEnter() override;
    bool OnUpdate(float dt) override;
    void OnExit() override;
};

/// Keeps a dead unit on the ground. Disables its collider and hides its HP bar.
class LyingBehaviour : public AbstractBehaviour {
protected:
    LyingBehaviour(Kind kind, GameAvatar::HurtState pose) : AbstractBehaviour(kind), pose(pose) {}
    void LieDown();

private:
    bool OnUpdate(float dt) override;
    void OnExit() override;

    const GameAvatar::HurtState pose;
};

/// Lets a unit that dies in view fall to the ground.
class BehaviourDead : public PooledBehaviour<BehaviourDead, LyingBehaviour> {
public:
    BehaviourDead() : PooledBehaviour(kDead, GameAvatar::HurtState::Dead) {}

private:
    bool OnEnter() override;
};

/// Shows a dead unit on the ground without its fall, for example when the unit was dead before it came into view.
class BehaviourDeath : public PooledBehaviour<BehaviourDeath, LyingBehaviour> {
public:
    BehaviourDeath() : PooledBehaviour(kDeath, GameAvatar::HurtState::Death) {}

private:
    bool OnEnter() override;
};

class BehaviourRevive : public PooledBehaviour<BehaviourRevive> {
public:
    static BehaviourRevive* Aquire(const Vec3& position);
    void Init(const Vec3& position) { dstPos = position; }

private:
    bool OnEnter() override;
    bool OnUpdate(float) override { return true; }

    Vec3 dstPos{};
};

/// Shows the stall sign, and ends when the role closes its stall.
class BehaviourStall : public PooledBehaviour<BehaviourStall> {
    bool OnEnter() override;
    bool OnUpdate(float dt) override;
};

/// Holds the pose of joint practice until another behaviour replaces this one.
class BehaviourPractice : public PooledBehaviour<BehaviourPractice> {
    bool OnEnter() override;
    void OnExit() override;
};

/// Stands until the standing animation has played once.
class BehaviourRelax : public PooledBehaviour<BehaviourRelax> {
    bool OnEnter() override;
    bool OnUpdate(float dt) override;
};

/// Stands still while the unit is dizzy.
class BehaviourStun : public PooledBehaviour<BehaviourStun> {
    bool OnEnter() override;
    bool OnUpdate(float dt) override;
};

}  // namespace tyrsk
