#pragma once

#include "engine/ui/PointerEvents.h"
#include "gameBase/UIKit/TouchIntercept.h"

namespace tyrsk {

/// Shows a stick in a touch area. Its rocker turns toward the finger. A floating stick jumps to the point of each new
/// touch. This stick does not move the unit: PlayerController's joystick does.
class PlayerMoveJoyStick : public TouchIntercept, public PressHandler, public DragHandler {
public:
    /// The length is 1, or 0 when the stick points nowhere.
    Vec2 RockerDircetion() const { return rockerDirection; }
    /// Whether the last drag was within `areaSize` of the stick's centre.
    bool RockerInArea() const { return rockerInArea; }
    bool Floating() const { return floating; }
    void SetFloating(bool v);
    /// `p` is relative to the stick's centre.
    void SetRockerPosition(Vec2 p);
    void ShowRocker();
    void HideRocker();

    void OnPointerDown(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;

    /// A child of this node.
    Ref<Box> joyStick;
    Ref<Box> rocker;
    float areaSize = 100;

private:
    DECLARED(PlayerMoveJoyStick);

    void OnStart() override { HideRocker(); }

    bool floating = true;
    Vec2 rockerDirection{};
    bool rockerInArea = false;
};

}  // namespace tyrsk
