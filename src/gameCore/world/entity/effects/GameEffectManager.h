#pragma once

#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

#include "Zevrin.CoreModule/Lifetime.h"
#include "Zevrin.CoreModule/Runtime.h"
#include "engine/scene/Math.h"
#include "gameBase/Prelude.h"
#include "gameCore/world/entity/effects/EffectString.h"

namespace config {
struct BallisticTmpl;
struct BuffTmpl;
}  // namespace config

namespace engine {
class Node;
}

namespace tyrsk {

class CEntity;

/// Shows visual effects on the map in a fixed number of slots. Callers name effects by effect strings (EffectString.h).
/// Durations are seconds of real time from the call. With 0 or less, an effect does not end, but a projectile lands at
/// once.
class GameEffectManager : public Singleton<GameEffectManager> {
public:
    class Effect;
    struct Request;

    static constexpr int32_t NO_EFFECT_PLAY_ID = 0;
    /// The maximum lifetime of a projectile that follows a unit.
    static constexpr float kBallisticMaxFlyingTime = 5;
    /// The maximum duration of a landing effect.
    static constexpr float kBallisticMaxDestructionTime = 3;

    GameEffectManager();
    ~GameEffectManager();

    /// Plays the effect at the unit's feet. If the effect's layout has an EffectTimeAdjust, this component determines
    /// how long the effect lasts, and how long it follows the unit. `duration` is then ignored.
    void PlayInActor(int32_t effectPlayId, std::string_view effectStr, CEntity* unit, float playSpeed, float duration);
    /// Stops all effects that PlayInActor has started with that play id.
    void StopBindActorEffect(int32_t effectPlayId);
    void PlayLocation(std::string_view effectStr, const Vec3& point, const Quat& rotation, float duration);

    /// Follows the unit, and ends when the unit is removed. Does nothing when `tmpl` or `unit` is null.
    void PlayBuffEffect(const config::BuffTmpl* tmpl, float duration, CEntity* unit);
    void StopPlayBuffEffect(int32_t buffTmplId, const CEntity* unit);
    void UpdateBuffEffectTime(int32_t buffTmplId, float duration, const CEntity* unit);

    /// Shoots a projectile of a BallisticTmpl at a unit or a point. Does nothing when `host` is null. With a null
    /// `targetUnit`, the projectile never lands.
    void PlayBallistic(int32_t effectPlayId, int32_t ballisticId, CEntity* host, CEntity* targetUnit);
    void PlayBallistic(int32_t effectPlayId, int32_t ballisticId, const Vec3& startPosition, CEntity* targetUnit);
    void PlayBallistic(int32_t effectPlayId, int32_t ballisticId, CEntity* host, const Vec3& targetPosition);
    void PlayBallistic(int32_t effectPlayId, int32_t ballisticId, const Vec3& startPosition,
                       const Vec3& targetPosition);
    void PlayTimedMotionBallistic(int32_t effectPlayId, int32_t ballisticId, const Vec3& startPosition,
                                  const Vec3& targetPosition, float duration);
    void StopBallistic(int32_t effectPlayId);

    /// Call it once a frame, after the units have moved.
    void DoUpdate();
    void Clear();

    /// The parent of all visible effects. It exists across maps.
    Node* Trans();
    /// Includes slots that are still loading.
    int32_t SlotsInUse() const;

private:
    /// Returns how many entries of the effect string got a slot.
    size_t Start(std::string_view effectStr, const Request& request);
    /// Shoots a projectile at a point, and marks that point.
    void ShootAtPoint(const Request& request);
    template <class Test>
    void ClearIf(Test test);

    std::vector<std::unique_ptr<Effect>> effectList;
    std::vector<EffectEntry> spareEntries;
    Ref<Node> root;
};

}  // namespace tyrsk
