#pragma once

#include "gameCore/world/scene/cameras/SVRCamera.h"

namespace tyrsk {

/// A camera that orbits its target.
class SVR3DCamera : public SVRCamera {
public:
    using SVRCamera::InitRotationSetting;
    void InitOrthographicViewRange(const Rect& range) override;
    void SetFreeCamera(bool isFree) override;
    void InitDistanceSetting(float current, float min, float max) override;
    void InitRotationSetting(float x, float y, float minX, float maxX, float speed) override;
    void ChangeDistanceByPercent(float per) override;
    void AdjustCameraDistance(float zoomValue) override;
    void AdjustCameraRotation(float m_x, float m_y) override;
    void UpdateByTarget() override;
    Vec3 GetTargetPosition() const override;
    void SetPositionRotationImmediately();

    Vec3 lookTargetOffset{};
    float curDistance = 15;
    float minDistance = 9;
    float maxDistance = 22;
    float curRotationX = 39.5f;
    float minRotationX = 10;
    float maxRotationX = 70;
    float curRotationY = 0;
    float rotationSpeed = 3;
    bool freeCamera = false;

private:
    Vec3 LookPoint(const Vec3& targetPosition) const;
    Vec3 Offset() const;
};

}  // namespace tyrsk
