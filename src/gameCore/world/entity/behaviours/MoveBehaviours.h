#pragma once

#include "engine/scene/Math.h"
#include "gameCore/world/entity/AbstractBehaviour.h"

namespace config {
struct SkillTmpl;
}

namespace tyrsk {

/// Puts the unit on a point and finishes, so a standing unit gets a new stand every frame.
class BehaviourStand : public PooledBehaviour<BehaviourStand> {
public:
    static BehaviourStand* Aquire(const Vec3& position, const Quat& rotation);
    void InitStand(const Vec3& position, const Quat& rotation);

private:
    bool OnEnter() override;
    bool OnUpdate(float dt) override;

    Vec3 dstPos{};
    /// As reported, and not applied: what a player's stop gives for it is no direction.
    Quat dstRot = kNoRotation;
};

/// Stands wherever the unit is, until something replaces it.
class BehaviourIdle : public PooledBehaviour<BehaviourIdle> {
public:
    BehaviourIdle() : PooledBehaviour(kIdle) {}

private:
    bool OnEnter() override;
    bool OnUpdate(float dt) override;
};

/// A straight line at constant speed. Refuses to start when the unit is at its end already.
class SegmentMove : public AbstractBehaviour {
protected:
    explicit SegmentMove(Kind kind = kNone) : AbstractBehaviour(kind) {}
    void Aim(const Vec3& from, const Vec3& to, const Quat& rotation, float seconds);

    Vec3 srcPos{};
    Vec3 dstPos{};
    Quat dstDir = kNoRotation;
    float moveTime = 0;
    bool isWalking = false;

private:
    bool OnEnter() override;
    bool OnUpdate(float dt) override;
    void OnExit() override;
};

/// The move of a creature, which always runs.
class BehaviourMove : public PooledBehaviour<BehaviourMove, SegmentMove> {
public:
    static constexpr float delayModifyTime = 0.05f;

    BehaviourMove() : PooledBehaviour(kMove) {}
    void InitMove(const Vec3& position, const Quat& rotation, float seconds);
    void InitStop(const Vec3& position, const Quat& rotation);
    /// These two re-aim a running move.
    void OnMovingUpdate(const Vec3& from, const Vec3& to, const Quat& rotation, float seconds);
    void OnMovingStop(const Vec3& from, const Vec3& to, const Quat& rotation);
};

/// The move of another role, which walks or runs.
class BehaviourMoveForOtherPlayer : public PooledBehaviour<BehaviourMoveForOtherPlayer, SegmentMove> {
public:
    /// A re-aimed segment lasts this much longer, so that the next report comes before the role has stopped.
    static constexpr float delayFinishModifyTime = 0.01f;

    void InitMove(const Vec3& position, const Quat& rotation, float seconds, bool isWalk);
    void InitStop(const Vec3& position, const Quat& rotation);
    void OnMovingUpdate(bool isWalk, CEntity* unit, const Vec3& from, const Vec3& to, const Quat& rotation,
                        float seconds);
    void OnMovingStop(const Vec3& from, const Vec3& to);
    void ResetMoveTime(float seconds);
};

/// A forced move: a knock-back or a dash slides, any other kind lands at once.
class BehaviourSpecialMove : public PooledBehaviour<BehaviourSpecialMove> {
public:
    /// Unless the skill, which may be null, gives a speed.
    static constexpr float kDurationTime = 0.5f;

    static BehaviourSpecialMove* Aquire(const Vec3& position, const Quat& rotation, int32_t forceMoveType,
                                        const config::SkillTmpl* skill);
    void Init(const Vec3& position, const Quat& rotation, int32_t moveType, const config::SkillTmpl* skill);
    const Vec3& Goal() const { return dstPos; }

    /// For a caller that drives an object of its own, outside the pool. The update gives true when finished.
    bool OnStart(CEntity* unit);
    bool OnUpdate(CEntity* unit, float dt);

private:
    bool OnEnter() override { return OnStart(actor); }
    bool OnUpdate(float) override { return Step(actor); }
    bool Step(CEntity* unit) const;

    int32_t forceMoveType = 0;
    float lifeTimeReciprocal = 0;
    const config::SkillTmpl* skillTmpl = nullptr;
    Vec3 startPos{};
    Vec3 dstPos{};
    Quat dstDir = kNoRotation;
};

}  // namespace tyrsk
