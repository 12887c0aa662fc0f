#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/PointerEvents.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// For a layer that covers the screen: lets one tap through to a chosen node beneath it, and then blocks again.
/// A target on a layer of the world hears the tap through a PointerRelay on or beneath it, or else on its parent.
class ClickEventPermeate : public Component, public PressHandler, public ClickHandler {
public:
    enum class EventType { None, Click, PointUp, PointDown };

    void SetTarget(Node* target);
    /// The passing ends after the first event of that type.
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
    /// Who got the press that is being passed, and which press that is.
    Ref<Node> pressed;
    int pressId = 0;
    bool isPressDown = false;
    bool isMoreTouch = false;
};

}  // namespace tyrsk
