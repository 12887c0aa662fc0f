#pragma once

#include "gameCore/world/scene/cameras/SVRCamera.h"

namespace tyrsk {

/// A tilted camera that can zoom, but that the player cannot rotate. An orthographic one stretches its view so that the
/// ground keeps its proportions.
class SVR25DCamera : public SVRCamera {
public:
    static constexpr float FOV_RotationX = 41.810318f;
    static constexpr float FOV_RotationY = 0;
    static Quat FOV_ROTATION() { return Euler(FOV_RotationX, FOV_RotationY, 0); }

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

    float curDistance = 15;
    float minDistance = 9;
    float maxDistance = 22;
    float curRotationX = 39.5f;
    float curRotationY = 0;
    Rect orthographicRange{0, 0, 2048, 2048};

private:
    void OnStart() override { SetupDistanceAndRotation(); }
    void SetupDistanceAndRotation();

    Vec3 followTargetOffset{};
    /// For an orthographic camera, the length of the visible ground divided by the height of the view. Otherwise 1.
    float c_z = 1;
};

}  // namespace tyrsk
