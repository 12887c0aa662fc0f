#include "gameCore/world/entity/effects/Effect.h"

#include <algorithm>

#include "Zevrin.CoreModule/Logger.h"
#include "engine/anim/SkeletonAnimation.h"
#include "engine/scene/Time.h"
#include "gameBase/archives/ABObjectPool.h"
#include "gameBase/tools/EffectTime.h"
#include "gameConfigs/tables/BallisticTmpl.h"
#include "gameCore/world/entity/CEntity.h"
#include "gameCore/world/entity/SortLayerAdapter.h"
#include "gameCore/world/scene/LayerHelper.h"

namespace tyrsk {
namespace {

constexpr Vec3 kForward{0, 0, 1};

void SortWith(Node& object, const CEntity* unit, int32_t order) {
    auto* adapter = object.GetOrAdd<SortLayerAdapter>();
    adapter->SetOrderName(LayerHelper::PlayerOrder);
    adapter->SetOrderOffset(order - 1);
    adapter->SetRenderOrderTrans(unit ? unit->Trans : nullptr);
}

}  // namespace

float BallisticDestructionTime(const config::BallisticTmpl& tmpl) {
    return std::clamp(tmpl.destructionTime, 0.0f, GameEffectManager::kBallisticMaxDestructionTime);
}

void GameEffectManager::Effect::Start(const EffectEntry& entry, const Request& what) {
    request = what;
    effectId = entry.effectId;
    order = entry.order;
    passTime = 0;
    startTime = Time::RealPrecise();
    unbindTime = 0;
    SetTimeLeft(request.lifeTime);
    ABObjectPool::Instance().Load("effects/" + std::to_string(effectId), this,
                                  [this](Node* object, const std::string&) { return OnLoadFinish(object); });
}

void GameEffectManager::Effect::SetTimeLeft(float duration) {
    endTime = duration > 0 ? Time::RealPrecise() + duration : kNoEnd;
}

void GameEffectManager::Effect::Clear() {
    Renew();
    request = {};
    isLoaded = false;
    ABObjectPool::TryRecycleOrDestory(std::exchange(effectShow, nullptr).Get());
}

bool GameEffectManager::Effect::IsBuffOf(int32_t buffTmplId, const CEntity* unit) const {
    return request.effectType == ET_BUFF && request.buffId == buffTmplId && request.bindActor == unit;
}

bool GameEffectManager::Effect::OnLoadFinish(Node* object) {
    auto* animation = object ? object->FindInChildren<SkeletonAnimation>() : nullptr;
    if (!animation) {
        if (object) {
            Logger::Error("effect[{0}] has no skeleton!", effectId);
            object->Destroy();
        }
        Clear();
        return true;  // so that the pool does not offer another object
    }

    effectShow = object;
    isLoaded = true;
    object->SetActive(true);  // the object's last unit may have been hidden
    if (const auto* times = request.effectType == ET_BIND_ACTOR ? object->Get<EffectTimeAdjust>() : nullptr) {
        endTime = startTime + times->duration;
        unbindTime = startTime + times->bindTargetTime;
    }
    animation->GetSkeleton().Initialize();
    animation->GetSkeleton().timeScale = request.playSpeed;
    Place(request.initPosition, request.initRotation, request.initScale);
    object->SetParent(manager.Trans());
    SortWith(*object, request.bindActor.Get(), order);
    return true;
}

void GameEffectManager::Effect::Place(const Vec3& position, const Quat& rotation, const Vec3& scale) {
    effectShow->SetLocalPosition(position);
    effectShow->SetLocalRotation(rotation);
    effectShow->SetLocalScale(scale);
}

void GameEffectManager::Effect::Update(double now, float dt) {
    if (!isLoaded) return;
    if (!effectShow || (endTime != kNoEnd && now > endTime)) return Clear();
    passTime += dt;

    const CEntity* unit = request.bindActor.Get();
    switch (request.effectType) {
        case ET_BIND_ACTOR:
            if (unit && now <= unbindTime) FollowUnit(kAtFeet, 1);
            break;
        case ET_BALLISTIC_DESTINATION: return FlyTo(request.ballisticDestination, dt);
        case ET_BALLISTIC_DIRECTION:
        case ET_BALLISTIC_LOCK_TARGET: return unit ? FlyTo(unit->GetBallisticHitPosition(), dt) : FlyAhead(dt);
        case ET_BALLISTIC_TIMED_MOTION: return FlyTimed();
        case ET_BUFF: return unit ? FollowUnit(request.buffShowPosition, unit->bodyScale) : Clear();
        case ET_TARGET_LOCATION:
        case ET_NONE: break;
    }
}

void GameEffectManager::Effect::FollowUnit(int32_t showPosition, float scale) {
    const CEntity& unit = *request.bindActor;
    effectShow->SetActive(!unit.IsHidden());
    Place(unit.GetEffectPosition(showPosition), unit.Rotation(), unit.Trans->LocalScale() * scale);
}

void GameEffectManager::Effect::FlyTo(const Vec3& destination, float dt) {
    const float step = float(request.ballistic->speed) * dt;
    const Vec3 way = destination - effectShow->LocalPosition();
    if (glm::length(way) <= step) return Land(destination);
    effectShow->SetLocalRotation(LookRotation(way));
    effectShow->SetLocalPosition(effectShow->LocalPosition() + Normalized(way) * step);
}

void GameEffectManager::Effect::FlyAhead(float dt) {
    const Vec3 velocity = effectShow->LocalRotation() * kForward * float(request.ballistic->speed);
    effectShow->SetLocalPosition(effectShow->LocalPosition() + velocity * dt);
}

void GameEffectManager::Effect::FlyTimed() {
    if (passTime >= request.lifeTime) return Land(request.ballisticDestination);
    effectShow->SetLocalPosition(Lerp(request.initPosition, request.ballisticDestination, passTime / request.lifeTime));
}

void GameEffectManager::Effect::Land(Vec3 point) {
    effectShow->SetLocalPosition(point);
    const std::vector<EffectEntry> landing = DecodingEffect(request.ballistic->destructionEffect);
    // Without a landing effect, the projectile stays here until its end time, if it has one.
    if (landing.empty() && endTime != kNoEnd) return;

    const Request flash{.effectType = ET_TARGET_LOCATION,
                        .effectPlayId = request.effectPlayId,
                        .lifeTime = BallisticDestructionTime(*request.ballistic),
                        .initPosition = point};
    Clear();
    // This object can show only one effect at a time, so it shows the last landing effect.
    if (!landing.empty() && landing.back().effectId > 0 && flash.lifeTime > 0) Start(landing.back(), flash);
}

}  // namespace tyrsk
