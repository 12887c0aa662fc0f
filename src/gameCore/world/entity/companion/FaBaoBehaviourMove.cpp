#include "gameCore/world/entity/companion/FaBaoBehaviourMove.h"

#include <cmath>

#include "Zevrin.CoreModule/Random.h"
#include "gameBase/tools/Bezier.h"
#include "gameCore/world/entity/CEntity.h"
#include "gameCore/world/entity/avatar/GameAvatar.h"

namespace tyrsk {
namespace {

/// Distances of the curve's control points. kBezierOvershoot is measured from the end of the curve, the others from its
/// start.
constexpr float kBezierWindUp = 6;
constexpr float kBezierOvershoot = 3;
constexpr float kLineThrust = 5;

Vec3 GroundPoint(const CEntity& unit) {
    return unit.Trans->Position() * Vec3(1, 0, 1);
}

Vec3 Turned(const Vec3& direction, float degrees) {
    const float sine = std::sin(degrees * kDegreesToRadians), cosine = std::cos(degrees * kDegreesToRadians);
    return {direction.x * cosine - direction.z * sine, 0, direction.x * sine + direction.z * cosine};
}

float RandomSide() {
    return Random::Range(0, 2) == 0 ? 1 : -1;
}

}  // namespace

void FaBaoBehaviourMove::InitMove(int32_t targetId) {
    targetActorId = targetId;
    targetEntity = FaBaoCourse::FindTarget(targetId);
}

bool FaBaoBehaviourMove::OnEnter() {
    t = 0;
    hasCourse = bool(targetEntity);
    if (hasCourse) {
        course = FaBaoCourse::Toward(*actor, targetActorId);
        if (targetActorId != actor->ownerID) symbol = RandomSide();
        curPosition = startPoint = GroundPoint(*actor);
        endPoint = GroundPoint(*targetEntity);
        PlaceControlPoints();
    }
    actor->avatar->PlayMoveAnim(false, actor->IsFly());
    actor->avatar->ResetAnimSpeed();
    return true;
}

void FaBaoBehaviourMove::PlaceControlPoints() {
    const Vec3 direction = Normalized(endPoint - startPoint);
    const float distance = glm::distance(startPoint, endPoint);
    if (course.moveType == FabaoMoveType::Bezier) {
        controlPoint1 = startPoint - kBezierWindUp * Turned(direction, symbol * Random::Range(30.0f, 60.0f));
        controlPoint2 = endPoint + kBezierOvershoot * Turned(direction, symbol * Random::Range(30.0f, 40.0f));
    } else if (course.moveType == FabaoMoveType::Curve) {
        const float side = RandomSide();
        const Vec3 aside = Turned(direction, side * Random::Range(30.0f, 50.0f));
        controlPoint1 = startPoint + distance / 4 * aside;
        controlPoint2 = endPoint + distance / 2 * aside;
    } else {
        controlPoint1 = startPoint + kLineThrust * direction;
        controlPoint2 = startPoint + distance / 2 * direction;
    }
}

bool FaBaoBehaviourMove::OnUpdate(float dt) {
    if (!hasCourse) return true;
    return course.moveType == FabaoMoveType::Teleport ? Teleport(dt) : Fly(dt);
}

bool FaBaoBehaviourMove::Teleport(float dt) {
    t += dt;
    if (t < course.duration) return false;
    actor->SetPosition(endPoint);
    actor->SetBodyScale(course.size);
    return true;
}

bool FaBaoBehaviourMove::Fly(float dt) {
    if (targetEntity && glm::distance(targetEntity->Trans->Position(), curPosition) <= course.followDistances.x) {
        return true;
    }
    actor->avatar->PlayMoveAnim(false, actor->IsFly());
    t = course.duration > 0 ? Clamp01(t + dt / course.duration) : 1;
    curPosition = Lerp(Bezier::CalculatePoint(startPoint, controlPoint1, controlPoint2, t),
                       Bezier::CalculatePoint(controlPoint1, controlPoint2, endPoint, t), t);

    // Sets the rotation directly, because the companion flies head first and SetDirection supports only two facings.
    const Vec3 step = curPosition - actor->Trans->Position();
    actor->Trans->SetLocalRotation(Euler(90, 0, std::atan2(step.z, step.x) * kRadiansToDegrees - 90));
    actor->SetPosition(curPosition);
    actor->SetBodyScale(Lerp(1.0f, course.size, 1 - (1 - t) * (1 - t)));
    return t >= 1;
}

void FaBaoBehaviourMove::OnExit() {
    actor->avatar->StopMoveAnim(actor->IsFly());
}

}  // namespace tyrsk
