#pragma once

#include <cstdint>

#include "engine/render/Bounds.h"
#include "engine/render/ScreenTransform.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"

namespace engine {

/// Shows the world on the whole screen. It looks along its node's +z with +y up, so Euler(90, 0, 0) looks straight
/// down with the world's +z up the screen. The node's scale is ignored.
class Camera : public Component {
public:
    /// The live camera that draws first, or null.
    static Camera* Main();

    bool orthographic = true;
    /// Half the height of an orthographic view, in world units.
    float orthographicSize = 5;
    /// The height of a perspective view, in degrees.
    float fieldOfView = 60;
    float nearClip = 0.3f;
    float farClip = 1000;
    /// Cameras draw from the lowest depth up, each over the last.
    float depth = 0;
    /// The layers that it draws. What is on the UI layer is left to the interface.
    uint32_t cullingMask = layers::kAll & ~layers::Mask(layers::kUI);
    /// That of the first camera fills the screen.
    Color background = Color::kBlack;

    /// The view's width over its height: the screen's, unless it has been set.
    float Aspect() const;
    void SetAspect(float aspect) { aspect_ = aspect; }
    void ResetAspect() { aspect_ = 0; }

    Vec3 Forward() const;
    /// Screen pixels in x and y; z is the distance in front of the camera.
    Vec3 WorldToScreenPoint(const Vec3& world) const;
    Vec3 ScreenToWorldPoint(const Vec3& screen) const;
    /// Starts on the near plane.
    Ray ScreenPointToRay(Vec2 screen) const;
    /// For many points at once.
    ScreenTransform WorldToScreen() const;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    /// Pixels to the world unit, across and up; with perspective, at a distance of 1.
    Vec2 PixelsPerUnit() const;

    float aspect_ = 0;
};

}  // namespace engine
