#include "gameCore/world/scene/cameras/SVR25DCamera.h"

#include <cmath>
#include <stdexcept>

#include "Zevrin.CoreModule/Logger.h"
#include "engine/render/Physics.h"
#include "engine/scene/Declare.h"
#include "gameCore/world/scene/LayerHelper.h"

namespace tyrsk {
namespace {

/// The distance of an orthographic camera from its target. It does not change the size of the picture, but the camera
/// must be above all scenery.
constexpr float kOrthographicDistance = 20;
constexpr float kGroundSearchDistance = 100;

}  // namespace

COMPONENT(SVR25DCamera, Component) {
    FIELD(curDistance, minDistance, maxDistance, curRotationX, curRotationY);
}

void SVR25DCamera::InitOrthographicViewRange(const Rect& range) {
    if (mCamera && !mCamera->orthographic) {
        return Logger::Error("SVR25DCamera camera is not orthographic, Not Support InitOrthographicViewRange!");
    }
    orthographicRange = range;
}

void SVR25DCamera::SetFreeCamera(bool isFree) {
    if (isFree) Logger::Error("SVR25DCamera Not Support Free Camera!");
}

void SVR25DCamera::InitDistanceSetting(float current, float min, float max) {
    curDistance = current;
    minDistance = min;
    maxDistance = max;
    SetupDistanceAndRotation();
}

void SVR25DCamera::InitRotationSetting(float x, float y, float, float, float) {
    curRotationX = x;
    curRotationY = y;
    SetupDistanceAndRotation();
}

void SVR25DCamera::ChangeDistanceByPercent(float per) {
    curDistance = Lerp(minDistance, maxDistance, per);
    SetupDistanceAndRotation();
}

void SVR25DCamera::AdjustCameraDistance(float zoomValue) {
    curDistance = glm::clamp((zoomValue + 1) * curDistance, minDistance, maxDistance);
    SetupDistanceAndRotation();
}

void SVR25DCamera::AdjustCameraRotation(float, float) {
    throw std::logic_error("SVR25DCamera cannot be turned");
}

void SVR25DCamera::SetupDistanceAndRotation() {
    if (!mCamera) return;
    const Quat rotation = Euler(curRotationX, curRotationY, 0);
    mTrans->SetLocalRotation(rotation);
    const bool orthographic = mCamera->orthographic;
    followTargetOffset = rotation * Vec3(0, 0, orthographic ? -kOrthographicDistance : -curDistance);
    c_z = orthographic ? 1 / std::sin(curRotationX * kDegreesToRadians) : 1;
    mCamera->ResetAspect();
    if (!orthographic) return;
    mCamera->SetAspect(mCamera->Aspect() * c_z);
    mCamera->orthographicSize = curDistance / c_z;
}

void SVR25DCamera::UpdateByTarget() {
    if (!target || !mCamera) return;
    Vec3 position = target->LocalPosition() + followTargetOffset;
    if (mCamera->orthographic) {
        const float size = mCamera->orthographicSize;
        const Vec2 min = orthographicRange.Min(), max = orthographicRange.Max();
        position.x = KeepInside(position.x, min.x, max.x, size * mCamera->Aspect());
        position.z = KeepInside(position.z, followTargetOffset.z + min.y, followTargetOffset.z + max.y, size * c_z);
    }
    mTrans->SetPosition(position);
}

Vec3 SVR25DCamera::GetTargetPosition() const {
    if (target) return target->LocalPosition();
    if (!mCamera) return Vec3(0);
    const Ray ray{mTrans->Position(), mCamera->Forward()};
    if (const auto hit = Physics::Raycast(ray, kGroundSearchDistance, LayerHelper::groundLayerMask)) return hit->point;
    return ray.direction.y != 0 ? ray.PointAt(std::abs(ray.origin.y / ray.direction.y)) : Vec3(0);
}

}  // namespace tyrsk
