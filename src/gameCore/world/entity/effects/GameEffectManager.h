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

/// Shows every visual effect of the scene, from a fixed number of slots. Effects are named by effect strings
/// (EffectString.h). Durations are seconds of real time from the call; 0 or less is endless.
class GameEffectManager : public Singleton<GameEffectManager> {
public:
    class Effect;
    struct Request;

    static constexpr int32_t NO_EFFECT_PLAY_ID = 0;
    /// The life of a projectile that chases a unit.
    static constexpr float kBallisticMaxFlyingTime = 5;
    /// The longest that a landing effect lasts.
    static constexpr float kBallisticMaxDestructionTime = 3;

    GameEffectManager();
    ~GameEffectManager();

    /// At the unit's feet. A template with an EffectTimeAdjust follows the unit for a while, and sets its own length.
    void PlayInActor(int32_t effectPlayId, std::string_view effectStr, CEntity* unit, float playSpeed, float duration);
    /// On whichever unit it is.
    void StopBindActorEffect(int32_t effectPlayId);
    void PlayLocation(std::string_view effectStr, const Vec3& point, const Quat& rotation, float duration);

    /// Follows the unit and goes with it. Nothing without a template.
    void PlayBuffEffect(const config::BuffTmpl* tmpl, float duration, CEntity* unit);
    void StopPlayBuffEffect(int32_t buffTmplId, const CEntity* unit);
    void UpdateBuffEffectTime(int32_t buffTmplId, float duration, const CEntity* unit);

    /// Projectiles of a BallisticTmpl. Without a host nothing is played; a host without a target shoots straight ahead.
    void PlayBallistic(int32_t effectPlayId, int32_t ballisticId, CEntity* host, CEntity* targetUnit);
    void PlayBallistic(int32_t effectPlayId, int32_t ballisticId, const Vec3& startPosition, CEntity* targetUnit);
    void PlayBallistic(int32_t effectPlayId, int32_t ballisticId, CEntity* host, const Vec3& targetPosition);
    void PlayBallistic(int32_t effectPlayId, int32_t ballisticId, const Vec3& startPosition,
                       const Vec3& targetPosition);
    void PlayTimedMotionBallistic(int32_t effectPlayId, int32_t ballisticId, const Vec3& startPosition,
                                  const Vec3& targetPosition, float duration);
    void StopBallistic(int32_t effectPlayId);

    /// Once a frame, after the units have moved.
    void DoUpdate();
    void Clear();

    /// The parent of every effect that is showing; it outlives the map.
    Node* Trans();
    /// Those that are still loading too.
    int32_t SlotsInUse() const;

private:
    /// Gives the number of entries that got a slot.
    size_t Start(std::string_view effectStr, const Request& request);
    /// Starts a projectile that flies toward a point, and marks that point.
    void ShootAtPoint(const Request& request);
    template <class Test>
    void ClearIf(Test test);

    std::vector<std::unique_ptr<Effect>> effectList;
    std::vector<EffectEntry> spareEntries;
    Ref<Node> root;
};

}  // namespace tyrsk
