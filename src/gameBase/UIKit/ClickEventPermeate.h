#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/PointerEvents.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// For a node that covers the screen and blocks the pointer: passes one click on to `target` below it, then blocks
/// again. If the target is in the world and not in the interface, the click goes to a PointerRelay in the target's
/// subtree or on its parent.
class ClickEventPermeate : public Component, public PressHandler, public ClickHandler {
public:
    enum class EventType { None, Click, PointUp, PointDown };

    void SetTarget(Node* target);
    /// Blocks again after the first event of this type.
    void SetTarget(Node* target, EventType eventType);

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override { Pass(EventType::PointUp, event); }
    void OnPointerClick(const PointerEvent& event) override { Pass(EventType::Click, event); }

private:
    DECLARED(ClickEventPermeate);

    void Pass(EventType currentType, const PointerEvent& event);
    bool IsTargetAt(Vec2 screenPoint) const;
    Node* Receiver() const;

    Ref<Node> target;
    EventType eventType = EventType::Click;
    /// The node that received the current press, and the id of that press.
    Ref<Node> pressed;
    int pressId = 0;
    bool isPressDown = false;
    bool isMoreTouch = false;
};

}  // namespace tyrsk
