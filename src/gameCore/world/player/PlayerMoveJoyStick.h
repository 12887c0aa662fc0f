#pragma once

#include "engine/ui/PointerEvents.h"
#include "gameBase/UIKit/TouchIntercept.h"

namespace tyrsk {

/// An unseen area with a stick in it, whose rocker turns towards the finger. A floating stick jumps to the first touch.
/// It only shows: the player is steered by PlayerController's joystick.
class PlayerMoveJoyStick : public TouchIntercept, public PressHandler, public DragHandler {
public:
    /// Of length 1, or zero when let go.
    Vec2 RockerDircetion() const { return rockerDirection; }
    /// The finger is within `areaSize` of the stick.
    bool RockerInArea() const { return rockerInArea; }
    bool Floating() const { return floating; }
    void SetFloating(bool v);
    /// From the stick's centre.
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
