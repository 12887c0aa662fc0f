#include "gameCore/world/scene/cameras/SVR3DCamera.h"

#include <algorithm>

#include "Zevrin.CoreModule/Logger.h"
#include "engine/scene/Declare.h"

namespace tyrsk {

COMPONENT(SVR3DCamera, Component) {
    FIELD(lookTargetOffset, curDistance, minDistance, maxDistance, curRotationX, minRotationX, maxRotationX,
          curRotationY, rotationSpeed, freeCamera);
}

void SVR3DCamera::InitOrthographicViewRange(const Rect&) {
    Logger::Error("SVR3DCamera Not Support InitRange!");
}

void SVR3DCamera::SetFreeCamera(bool isFree) {
    freeCamera = isFree;
}

void SVR3DCamera::InitDistanceSetting(float current, float min, float max) {
    curDistance = current;
    minDistance = min;
    maxDistance = max;
}

void SVR3DCamera::InitRotationSetting(float x, float y, float minX, float maxX, float speed) {
    curRotationX = x;
    curRotationY = y;
    minRotationX = minX;
    maxRotationX = maxX;
    rotationSpeed = speed;
}

void SVR3DCamera::ChangeDistanceByPercent(float per) {
    curDistance = Lerp(minDistance, maxDistance, per);
}

void SVR3DCamera::AdjustCameraDistance(float zoomValue) {
    curDistance = glm::clamp((zoomValue + 1) * curDistance, minDistance, maxDistance);
}

void SVR3DCamera::AdjustCameraRotation(float m_x, float m_y) {
    if (!freeCamera) return;
    if (m_y != 0) curRotationX = glm::clamp(curRotationX - rotationSpeed * m_y, minRotationX, maxRotationX);
    curRotationY += rotationSpeed * m_x;
}

void SVR3DCamera::UpdateByTarget() {
    if (!target) return;
    mTrans->SetPosition(LookPoint(target->Position()) + Offset());
    mTrans->SetRotation(LookRotation(target->Position() - mTrans->Position()));
}

void SVR3DCamera::SetPositionRotationImmediately() {
    if (!target) return;
    mTrans->SetLocalPosition(LookPoint(target->LocalPosition()) + Offset());
    mTrans->SetLocalRotation(LookRotation(target->LocalPosition() - mTrans->LocalPosition()));
}

Vec3 SVR3DCamera::GetTargetPosition() const {
    return target ? LookPoint(target->Position()) : mTrans->LocalPosition() - Offset();
}

Vec3 SVR3DCamera::LookPoint(const Vec3& targetPosition) const {
    Vec3 point = targetPosition + lookTargetOffset;
    point.y = std::max(point.y, targetPosition.y);
    return point;
}

Vec3 SVR3DCamera::Offset() const {
    return Euler(curRotationX, curRotationY, 0) * Vec3(0, 0, -curDistance);
}

}  // namespace tyrsk
