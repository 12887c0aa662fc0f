#pragma once

#include "engine/ui/PointerEvents.h"
#include "gameBase/UIKit/TouchIntercept.h"

namespace engine {
class Joystick;
}

namespace tyrsk {

/// An area in which a finger moves a joystick without touching it. A floating stick jumps to the point of each new
/// touch. The stick's rocker turns toward the finger.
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
    bool DragsAtOnce() const override { return true; }
    void OnDrag(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;

    /// If this node is a Joystick, it also gets the touches.
    Ref<Box> joyStick;
    Ref<Box> rocker;
    float areaSize = 100;

private:
    DECLARED(PlayerMoveJoyStick);

    void OnStart() override { HideRocker(); }
    Joystick* Stick() const;

    int pressId = 0;  // of the finger that holds the stick
    bool floating = true;
    Vec2 rockerDirection{};
    bool rockerInArea = false;
};

}  // namespace tyrsk
