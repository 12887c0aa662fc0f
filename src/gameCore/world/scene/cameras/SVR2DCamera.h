#pragma once

#include <cstdint>

#include "gameCore/world/scene/cameras/SVRCamera.h"

namespace tyrsk {

/// The camera of the maps. It is orthographic, looks straight down, and keeps its view within the map. The functions
/// that change the distance change half the height of the view, in world units.
class SVR2DCamera : public SVRCamera {
public:
    static constexpr float FOV_RotationX = 90;
    static constexpr float FOV_RotationY = 0;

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

    void SetCameraSize(float size);
    void SetHeight(int32_t h) { cameraHeight = h; }
    void SetPositionImmediately(const Vec3& p);
    void MovePositionImmediately(float x, float z);
    /// The size relative to the default one.
    float GetScaler() const;
    /// The lower left corner of a view centred on the target.
    Vec3 TruePos() const;

    float curSize = 3.6f;
    float minSize = 2.4f;
    float maxSize = 5.4f;
    int32_t cameraHeight = 0;
    /// Empty for no limit.
    Rect area;

private:
    Vec3 CalculateCameraPosition() const;

    float preZoomValue = 0;
};

}  // namespace tyrsk
