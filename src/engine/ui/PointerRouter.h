#pragma once

#include <map>
#include <vector>

#include "Zevrin.CoreModule/Runtime.h"
#include "engine/input/KeyCode.h"
#include "engine/scene/Node.h"
#include "engine/ui/PointerEvents.h"

namespace engine {

/// Takes each frame's mouse and finger input to the handlers of PointerEvents.h, before the updates.
///
/// An input is for what its user could see. What has just come up, moved beneath the pointer or come to stand for
/// something else takes nothing, and what has stood there takes every press. But a double click orders once, as an
/// impatient hand means one. Keys that answer for a button or a window keep to the same rule.
class PointerRouter : public Singleton<PointerRouter>, public Tracked {
public:
    /// What a player needs to see a change, and to stop a hand that is about to press. Also the longest double click.
    static constexpr double kReadingSeconds = 0.3;

    PointerRouter();

    /// How many pixels a press must move to become a drag.
    float DragThreshold() const { return dragThreshold_; }
    void SetDragThreshold(float pixels) { dragThreshold_ = pixels; }

    /// Whether the mouse or a finger was over the interface when last heard of. Holds in the frame of a finger's lift.
    bool IsOverUi(int pointer = kMousePointer) const;

    /// The node has come up, or it stands for something else from now on: it and all beneath it are new to the player.
    void MarkNew(Node* node);
    /// Whether no input can have been meant for the node yet.
    bool IsNew(const Node* node) const;
    /// Whether a press at a screen point would be taken now.
    bool TakesPressAt(Vec2 position);
    /// Clicks a node on behalf of a key, if a pointer could. One key does not click two nodes in quick succession.
    void ClickByKey(Node* node, KeyCode key);
    /// A server has been asked for something, or whoever else acts on it. A click that does so is an order.
    void OnOrder() { ++orderCount_; }

    /// The node that the keyboard belongs to, or null. It loses the focus when it is deactivated.
    Node* Focused() const { return focused_.Get(); }
    void SetFocus(Node* node);

    /// These run the handlers of this very node, for passing an event on.
    static void SendDown(Node* node, const PointerEvent& event);
    static void SendUp(Node* node, const PointerEvent& event);
    static void SendClick(Node* node, const PointerEvent& event);

private:
    struct Pointer {
        PointerEvent event;
        bool present = false;
        bool down = false;
        bool overUi = false;
        std::vector<Ref<Node>> hovered;  // the node hit and its ancestors
        Ref<Node> target;                // what a press would be for
        Ref<Node> origin;                // what the press hit
        Ref<Node> pressed;
        Ref<Node> clickable;
        Ref<Node> dragged;
    };
    struct LastPress {
        Ref<Node> target;
        double time = 0;
        int count = 0;  // of the presses in a row that the target took
        bool ordered = false;
        KeyCode key = KeyCode::None;  // that clicked in place of a pointer
    };
    /// Of a node, or of what lies at a place where a pointer rests.
    struct Change {
        Ref<Node> node;
        Vec2 place;
        double seen;
    };

    void RouteFrame();
    void Route(const InputEvent& input);
    void LookAgain();
    void ForgetOldChanges();
    void Locate(Pointer& pointer, Vec2 position);
    void Look(Pointer& pointer);
    void Hover(Pointer& pointer, Node* hit);
    void Press(Pointer& pointer);
    int CountPress(Node* target, Vec2 position);
    void Click(Node* node, const PointerEvent& event);
    bool Takes(Node* target, Vec2 position) const;
    bool IsQuick() const;
    bool IsRepeat(const Node* target) const { return target && lastPress_.target == target && IsQuick(); }
    void Drag(Pointer& pointer);
    bool BeginDrag(Pointer& pointer);
    void Release(Pointer& pointer, bool mayClick);

    std::map<int, Pointer> pointers_;
    float dragThreshold_ = 10;
    int pressCount_ = 0;
    int orderCount_ = 0;
    LastPress lastPress_;
    std::vector<Change> changes_;  // those that the player cannot have reacted to
    Ref<Node> focused_;
};

}  // namespace engine
