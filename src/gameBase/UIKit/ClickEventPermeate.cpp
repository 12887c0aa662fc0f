/*
 * Passes pointer events on to a target that lies under the same point. Pass checks the target with
 * a hit test, chooses the receiving node and sends the event through PointerRouter. A click is
 * passed only if it belongs to a press that was passed before, and the event that equals
 * `eventType` releases the target.
 */
#include "gameBase/UIKit/ClickEventPermeate.h"

#include <algorithm>

#include "engine/input/Input.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Layers.h"
#include "engine/ui/HitTest.h"
#include "engine/ui/PointerRelay.h"
#include "engine/ui/PointerRouter.h"

namespace tyrsk {

ENUM_NAMES(ClickEventPermeate::EventType, None, Click, PointUp, PointDown)

COMPONENT(ClickEventPermeate, Component) {
    FIELD(eventType);
    OPTIONAL(target);
}

void ClickEventPermeate::SetTarget(Node* target) {
    this->target = target;
    // A press on the old target must not become a click on the new one. `pressed` stays set, so
    // the old receiver still gets its release.
    isPressDown = false;
}

void ClickEventPermeate::SetTarget(Node* target, EventType eventType) {
    SetTarget(target);
    this->eventType = eventType;
}

void ClickEventPermeate::OnPointerDown(const PointerEvent& event) {
    isMoreTouch = Input::Touches().size() > 1;
    Pass(EventType::PointDown, event);
}

void ClickEventPermeate::Pass(EventType currentType, const PointerEvent& event) {
    const bool samePress = event.pressId == pressId;
    // The node that received the press must also receive the release, wherever it happens, or it would stay pressed.
    if (currentType == EventType::PointUp && samePress && pressed) {
        // Clears `pressed` before sending, so the release goes out only once.
        PointerRouter::SendUp(std::exchange(pressed, nullptr).Get(), event);
    }

    Node* receiver = target && !isMoreTouch && IsTargetAt(event.position) ? Receiver() : nullptr;
    if (!receiver) return;
    if (currentType == EventType::PointDown) {
        isPressDown = true;
        pressId = event.pressId;
        pressed = receiver;
    } else if (!isPressDown || !samePress) {
        return;
    }

    // Clear the target before the event is sent, because its handler may set the next target.
    if (currentType == eventType) SetTarget(nullptr);
    // Uses the local receiver, because `target` may be empty or different by now.
    if (currentType == EventType::PointDown) PointerRouter::SendDown(receiver, event);
    if (currentType == EventType::Click) PointerRouter::SendClick(receiver, event);
}

bool ClickEventPermeate::IsTargetAt(Vec2 screenPoint) const {
    std::vector<Node*> hits;
    HitTestAll(screenPoint, hits);
    // A hit on a direct child of the target counts too, but not one on a deeper node.
    return std::ranges::any_of(hits, [this](const Node* hit) { return target == hit || target == hit->Parent(); });
}

Node* ClickEventPermeate::Receiver() const {
    // Targets on other layers need a PointerRelay, sought below them first and then on their
    // parent; without one the event is not passed.
    if (target->Layer() == layers::kUI) return target.Get();
    const PointerRelay* relay = target->FindInChildren<PointerRelay>();
    if (!relay && target->Parent()) relay = target->Parent()->Get<PointerRelay>();
    return relay ? relay->GetNode() : nullptr;
}

}  // namespace tyrsk
