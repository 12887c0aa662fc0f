#pragma once

#include "engine/scene/Math.h"
#include "gameCore/world/entity/AbstractBehaviour.h"

namespace config {
struct SkillTmpl;
}

namespace tyrsk {

/// Moves the unit to a point, and ends at once. A new BehaviourStand replaces each finished main behaviour, so the unit
/// then gets a new one in every frame.
class BehaviourStand : public PooledBehaviour<BehaviourStand> {
public:
    static BehaviourStand* Aquire(const Vec3& position, const Quat& rotation);
    void InitStand(const Vec3& position, const Quat& rotation);

private:
    bool OnEnter() override;
    bool OnUpdate(float dt) override;

    Vec3 dstPos{};
    /// Never applied, because a stopping player sends a value that is not a direction.
    Quat dstRot = kNoRotation;
};

/// Lets the unit stand where it is until another behaviour replaces this one.
class BehaviourIdle : public PooledBehaviour<BehaviourIdle> {
public:
    BehaviourIdle() : PooledBehaviour(kIdle) {}

private:
    bool OnEnter() override;
    bool OnUpdate(float dt) override;
};

/// Moves the unit on a straight line at constant speed. Refuses to start when the unit is already at the end.
class SegmentMove : public AbstractBehaviour {
public:
    /// Moves the unit to its destination at once.
    void Arrive();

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

/// Moves a creature or the uncontrolled leader. They always run and never walk.
class BehaviourMove : public PooledBehaviour<BehaviourMove, SegmentMove> {
public:
    static constexpr float delayModifyTime = 0.05f;

    BehaviourMove() : PooledBehaviour(kMove) {}
    void InitMove(const Vec3& position, const Quat& rotation, float seconds);
    void InitStop(const Vec3& position, const Quat& rotation);
    /// Both change the start and the destination of a move that has already started.
    void OnMovingUpdate(const Vec3& from, const Vec3& to, const Quat& rotation, float seconds);
    void OnMovingStop(const Vec3& from, const Vec3& to, const Quat& rotation);
};

/// Moves a disciple, a pet or another player's role, which walks or runs.
class BehaviourMoveForOtherPlayer : public PooledBehaviour<BehaviourMoveForOtherPlayer, SegmentMove> {
public:
    /// When a move gets a new destination, it lasts this much longer, so that the next message arrives before the role
    /// stops.
    static constexpr float delayFinishModifyTime = 0.01f;

    void InitMove(const Vec3& position, const Quat& rotation, float seconds, bool isWalk);
    void InitStop(const Vec3& position, const Quat& rotation);
    void OnMovingUpdate(bool isWalk, CEntity* unit, const Vec3& from, const Vec3& to, const Quat& rotation,
                        float seconds);
    void OnMovingStop(const Vec3& from, const Vec3& to);
    void ResetMoveTime(float seconds);
};

/// A forced move. A knock-back or a dash slides to the destination, every other kind jumps there at once.
class BehaviourSpecialMove : public PooledBehaviour<BehaviourSpecialMove> {
public:
    /// The duration in seconds, unless the skill gives a speed. The skill may be null.
    static constexpr float kDurationTime = 0.5f;

    static BehaviourSpecialMove* Aquire(const Vec3& position, const Quat& rotation, int32_t forceMoveType,
                                        const config::SkillTmpl* skill);
    void Init(const Vec3& position, const Quat& rotation, int32_t moveType, const config::SkillTmpl* skill);
    const Vec3& Goal() const { return dstPos; }

    /// For a caller that has its own BehaviourSpecialMove, not one from the pool. OnUpdate returns true when the move
    /// is finished.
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
