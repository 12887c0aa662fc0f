#pragma once

#include <cstdint>

namespace tyrsk {

enum class LogicStateUpdateFlag : uint8_t { none = 0, finished = 1, collisioningTimeout = 3, invalidPath = 5 };

/// A unit's long-running automation: fighting, following, wandering, working. A unit runs one at a time.
class LogicState {
public:
    virtual ~LogicState() = default;

    virtual void OnEnter() = 0;
    /// Updates the automation. For the controlled unit, any result except `none` ends this state. Other units ignore
    /// the result.
    virtual LogicStateUpdateFlag OnUpdate(bool isLockState) = 0;
    /// Not always called when the unit leaves the map.
    virtual void OnExit() = 0;
};

enum class EntityActionState : int32_t { None, Idle, Meditation, Move };
enum class EntityWorkState : int32_t { None, Moving, Working };
enum class FaBaoActionState : int32_t { None, Follow, MoveToTarget, Battle };

}  // namespace tyrsk
