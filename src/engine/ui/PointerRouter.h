#pragma once

#include <map>
#include <vector>

#include "Zevrin.CoreModule/Runtime.h"
#include "engine/scene/Node.h"
#include "engine/ui/PointerEvents.h"

namespace engine {

/// Takes each frame's mouse and finger input to the handlers of PointerEvents.h, before the updates.
///
/// The second press of a double click is for the node that took the first. It is lost when something else has come
/// under the pointer meanwhile, or when that node stands for something else by now.
class PointerRouter : public Singleton<PointerRouter>, public Tracked {
public:
    static constexpr double kDoubleClickSeconds = 0.3;

    PointerRouter();

    /// How many pixels a press must move to become a drag.
    float DragThreshold() const { return dragThreshold_; }
    void SetDragThreshold(float pixels) { dragThreshold_ = pixels; }

    /// Whether the mouse or a finger was over the interface when last heard of. Holds in the frame of a finger's lift.
    bool IsOverUi(int pointer = kMousePointer) const;

    /// What the node shows has changed, so a second press on it, or on anything within, was not meant for that.
    void ForgetPress(const Node* changed);
    /// Clicks a node on behalf of a key, if a pointer could: not one that is covered, or was clicked a moment ago.
    void ClickByKey(Node* node);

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
        bool located = false;  // in this frame
        bool down = false;
        bool overUi = false;
        std::vector<Ref<Node>> hovered;  // the node hit and its ancestors
        Ref<Node> origin;                // what the press hit
        Ref<Node> pressed;
        Ref<Node> clickable;
        Ref<Node> dragged;
    };
    struct LastPress {
        Ref<Node> target;
        Vec2 position{};
        double time = -1;
        int count = 0;  // of the presses in a row that the target took
    };

    void RouteFrame();
    void Route(const InputEvent& input);
    void Locate(Pointer& pointer, Vec2 position);
    void Hover(Pointer& pointer, Node* hit);
    void Press(Pointer& pointer);
    int CountPress(Node* target, Vec2 position);
    void Drag(Pointer& pointer);
    bool BeginDrag(Pointer& pointer);
    void Release(Pointer& pointer, bool mayClick);

    std::map<int, Pointer> pointers_;
    float dragThreshold_ = 10;
    int pressCount_ = 0;
    LastPress lastPress_;
    Ref<Node> focused_;
};

}  // namespace engine
