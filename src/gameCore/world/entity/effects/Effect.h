#pragma once

#include <string>

#include "gameCore/world/entity/effects/EffectString.h"
#include "gameCore/world/entity/effects/GameEffectManager.h"

namespace tyrsk {

enum EffectType : uint8_t {
    ET_NONE,
    /// Appears at its unit. If the effect's object has an EffectTimeAdjust, the effect follows the unit for its
    /// `bindTargetTime`.
    ET_BIND_ACTOR,
    ET_TARGET_LOCATION,
    ET_BALLISTIC_DESTINATION,
    /// Same as ET_BALLISTIC_LOCK_TARGET.
    ET_BALLISTIC_DIRECTION,
    /// Follows a unit. Without a unit, flies straight ahead.
    ET_BALLISTIC_LOCK_TARGET,
    /// Needs its whole lifetime to reach its destination.
    ET_BALLISTIC_TIMED_MOTION,
    /// Follows its unit, and ends when the unit is removed.
    ET_BUFF
};

/// The parameters of one effect.
struct GameEffectManager::Request {
    EffectType effectType = ET_NONE;
    int32_t effectPlayId = NO_EFFECT_PLAY_ID;
    float lifeTime = 0;
    float playSpeed = 1;
    Ref<CEntity> bindActor;
    Vec3 initPosition{0};
    Quat initRotation = kNoRotation;
    Vec3 initScale{1};
    /// Only set for a projectile: its speed and its landing effect.
    const config::BallisticTmpl* ballistic = nullptr;
    Vec3 ballisticDestination{0};
    int32_t buffId = 0;
    int32_t buffShowPosition = 0;
};

/// One slot. It is in use from Start until Clear, which also cancels a running load.
class GameEffectManager::Effect : public Tracked {
public:
    /// The effect point at a unit's feet.
    static constexpr int32_t kAtFeet = -1;

    explicit Effect(GameEffectManager& manager) : manager(manager) {}

    /// Call this only on a free slot. If the effect's layout cannot be loaded, the slot becomes free again.
    void Start(const EffectEntry& entry, const Request& what);
    /// Does nothing until the object has loaded.
    void Update(double now, float dt);
    void Clear();
    /// Seconds from now. 0 or less means that the effect does not end.
    void SetTimeLeft(float duration);

    bool IsFree() const { return request.effectType == ET_NONE; }
    bool IsBallistic() const { return request.ballistic != nullptr; }
    bool IsBuffOf(int32_t buffTmplId, const CEntity* unit) const;
    const Request& GetRequest() const { return request; }

private:
    static constexpr double kNoEnd = -1;

    bool OnLoadFinish(Node* object);
    void Place(const Vec3& position, const Quat& rotation, const Vec3& scale);
    void FollowUnit(int32_t showPosition, float scale);
    void FlyTo(const Vec3& destination, float dt);
    void FlyAhead(float dt);
    void FlyTimed();
    void Land(Vec3 point);

    GameEffectManager& manager;
    Request request;
    int32_t effectId = 0;
    int32_t order = 1;
    Ref<Node> effectShow;
    bool isLoaded = false;
    /// Seconds since the object has loaded, as the sum of the frame times.
    float passTime = 0;
    // Real time in seconds (`Time::RealPrecise`)
    double startTime = 0;
    double endTime = kNoEnd;
    double unbindTime = 0;
};

/// How long a projectile's landing effect lasts.
float BallisticDestructionTime(const config::BallisticTmpl& tmpl);

}  // namespace tyrsk
