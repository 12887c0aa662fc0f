#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/render/Physics.h"
#include "engine/ui/PointerEvents.h"
#include "gameBase/UIKit/TouchIntercept.h"
#include "gameCore/world/scene/GameSceneFwd.h"

namespace tyrsk {

/// Lies below the whole interface. Turns presses that hit no other control into actions on the map: a press on the
/// ground can start a walk, a tap clicks the unit or building under it, and a pinch zooms. A drag moves the view while
/// the scan skill is active, or moves the building that the player is placing.
class SceneTouch : public TouchIntercept, public PressHandler, public DragHandler {
public:
    /// Connects this to the current map.
    void Init();

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;

private:
    struct Finger {
        int pointer;
        Vec2 position;
    };

    void OnCreate() override;
    void OnDisable() override;
    void ReadRightButton();
    void Press(const PointerEvent& event);
    void PressGround(const PointerEvent& event, const Vec3& point);
    void Tap(const PointerEvent& event);
    void Pinch();
    std::optional<RaycastHit> Pick(Vec2 screenPoint, uint32_t layerMask) const;

    Ref<GameScene> gameScene;
    Ref<CEntity> curTouchTarget;
    std::vector<Finger> fingers;
    /// The distance between the two fingers at the last zoom step, or at the start of the pinch.
    float pinchDistance = 0;
    bool isDragging = false;
    bool rightButtonOnMap = false;
};

}  // namespace tyrsk
