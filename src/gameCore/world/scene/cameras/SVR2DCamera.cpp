#include "gameCore/world/scene/cameras/SVR2DCamera.h"

#include <algorithm>

#include "Zevrin.CoreModule/Logger.h"
#include "engine/scene/Declare.h"
#include "gameConfigs/GAMECFG.h"

namespace tyrsk {

COMPONENT(SVR2DCamera, Component) {
    FIELD(curSize, minSize, maxSize, cameraHeight);
}

void SVR2DCamera::InitOrthographicViewRange(const Rect& range) {
    area = range;
    SetCameraSize(curSize);
}

void SVR2DCamera::SetFreeCamera(bool isFree) {
    if (isFree) Logger::Error("SVR2DCamera Not Support Free Camera!");
}

void SVR2DCamera::InitDistanceSetting(float current, float min, float max) {
    minSize = min;
    maxSize = max;
    SetCameraSize(current);
}

void SVR2DCamera::InitRotationSetting(float, float, float, float, float) {}

void SVR2DCamera::AdjustCameraRotation(float, float) {}

void SVR2DCamera::ChangeDistanceByPercent(float per) {
    SetCameraSize(Lerp(minSize, maxSize, per));
}

void SVR2DCamera::AdjustCameraDistance(float zoomValue) {
    // Ignores the first step in the opposite direction, so that unsteady fingers do not shake the view during a pinch.
    if (preZoomValue * zoomValue >= 0) SetCameraSize(glm::clamp((zoomValue + 1) * curSize, minSize, maxSize));
    preZoomValue = zoomValue;
}

void SVR2DCamera::SetCameraSize(float size) {
    if (mCamera && !area.IsEmpty()) size = std::min({size, area.height / 2, area.width / 2 / mCamera->Aspect()});
    curSize = size;
    if (mCamera) mCamera->orthographicSize = size;
    UpdateByTarget();
}

void SVR2DCamera::UpdateByTarget() {
    if (target && mCamera) mTrans->SetPosition(CalculateCameraPosition());
}

Vec3 SVR2DCamera::GetTargetPosition() const {
    return target && mCamera ? CalculateCameraPosition() : mTrans->LocalPosition();
}

void SVR2DCamera::SetPositionImmediately(const Vec3& p) {
    if (mCamera) mTrans->SetLocalPosition(p);
}

void SVR2DCamera::MovePositionImmediately(float x, float z) {
    SetPositionImmediately(mTrans->LocalPosition() + Vec3(x, 0, z));
}

float SVR2DCamera::GetScaler() const {
    return curSize / GAMECFG::Instance().FOV_Distance_Def;
}

Vec3 SVR2DCamera::TruePos() const {
    if (!target || !mCamera) return Vec3(0);
    const Vec3& centre = target->LocalPosition();
    return {centre.x - curSize * mCamera->Aspect(), 0, centre.z - curSize};
}

Vec3 SVR2DCamera::CalculateCameraPosition() const {
    Vec3 position = target->LocalPosition();
    position.y = float(cameraHeight);
    if (area.IsEmpty()) return position;
    const float size = mCamera->orthographicSize;
    position.x = KeepInside(position.x, area.x, area.Max().x, size * mCamera->Aspect());
    position.z = KeepInside(position.z, area.y, area.Max().y, size);
    return position;
}

}  // namespace tyrsk
